import { NoteCard } from '@/ui/NoteCard';
import { Spinner } from '@/ui/Spinner';
import { useTheme } from '@/ui/theme';

type Props = { testID: string; title: string; hint: string };

/** Says what is on its way while a page of campaigns loads. */
export function LoadingCard(props: Props) {
  const { colors } = useTheme();
  return (
    <NoteCard icon="gift" {...props}>
      <Spinner size="small" color={colors.accent} />
    </NoteCard>
  );
}
