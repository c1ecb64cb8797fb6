import Avatar from '@/ui/Avatar';

type Props = { name: string; imageUrl?: string | null };

/** A friend or a group; the first two characters tell those without a picture apart. */
export const ShareAvatar = ({ name, imageUrl }: Props) => (
  <Avatar
    circle
    size={48}
    label={name}
    initials={[...name.trim()].slice(0, 2).join('')}
    imageUrl={imageUrl}
  />
);
