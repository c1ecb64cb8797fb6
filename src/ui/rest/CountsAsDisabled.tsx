import type { PropsWithChildren } from 'react';

export type CountsAsDisabledProps = PropsWithChildren<{ isOn: boolean }>;

/** On the phone the button says so itself. */
export const CountsAsDisabled = ({ children }: CountsAsDisabledProps) => children;
