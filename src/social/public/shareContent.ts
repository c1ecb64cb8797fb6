/** Something that people send each other, as the share panel wants to know it. */
export type ShareContent = {
  kind: 'merchant' | 'token' | 'profile' | 'post';
  /** Of the merchant, user or post; of a Token, the address of its contract. */
  id: string;
  title: string;
  imageUrl?: string | null;
  /** What a merchant does, who issues a Token, what people say of themselves. */
  description?: string | null;
  /** Handed on to the Ledger as it is. */
  stats?: Readonly<Record<string, number>>;
};

const pages: Record<ShareContent['kind'], string> = {
  merchant: 'merchant-detail?id=',
  token: 'card-detail?address=',
  profile: 'ledger-profile?userId=',
  post: 'ledger?post=',
};

/** The link that opens the content in the app. */
export const deepLinkFor = ({ kind, id }: Pick<ShareContent, 'kind' | 'id'>) =>
  `pexor://${pages[kind]}${encodeURIComponent(id)}`;
