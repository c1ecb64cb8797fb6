import { AppText, type AppTextProps } from '../AppText';

export type MiddleCutTextProps = Omit<AppTextProps, 'children'> & { children: string };

/** One line that leaves out its middle where it doesn't fit. */
export const MiddleCutText = (props: MiddleCutTextProps) => (
  <AppText {...props} numberOfLines={1} ellipsizeMode="middle" />
);
