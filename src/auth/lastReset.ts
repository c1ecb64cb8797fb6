import { createStore } from '@/store/createStore';

/** Whose password was set anew last, for a form that may still hold the old one. */
export const lastReset = createStore<{ email: string } | undefined>(undefined);
