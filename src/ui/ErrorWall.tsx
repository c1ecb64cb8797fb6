import { Component, type PropsWithChildren, type ReactNode } from 'react';

import { recordCrashError } from '@/session/crashReporting';

type Props = PropsWithChildren<{
  /** What the children show. Another one is tried anew, also where a list reuses this view for it. */
  of: unknown;
  /** Groups the reports. */
  name: string;
  /** Stands in place of children that could not be drawn. */
  fallback: ReactNode;
  onCatch?: () => void;
}>;

type State = { of: unknown; isDown: boolean };

/** Keeps an error that is thrown while its children are drawn from taking away all that is around them. */
export class ErrorWall extends Component<Props, State> {
  state: State = { of: this.props.of, isDown: false };

  static getDerivedStateFromProps({ of }: Props, state: State): State | null {
    return of === state.of ? null : { of, isDown: false };
  }

  static getDerivedStateFromError(): Partial<State> {
    return { isDown: true };
  }

  componentDidCatch(error: unknown) {
    console.error('[ui.ErrorWall] failed:', error);
    void recordCrashError(error, this.props.name);
    this.props.onCatch?.();
  }

  render() {
    return this.state.isDown ? this.props.fallback : this.props.children;
  }
}
