// For screens that are still being written; they take it from `@/ui/NoteCard`.
export { FailureCard, NoteCard } from '@/ui/NoteCard';
