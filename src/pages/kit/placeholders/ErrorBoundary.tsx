import { Component, type ReactNode } from 'react';
import { captureException } from '../../../model/utils/captureException';

/** Shows `fallback` and reports the error if its children fail to render, so that the rest stays usable. */
export class ErrorBoundary extends Component<{ fallback: ReactNode; children?: ReactNode }> {
  static getDerivedStateFromError() {
    return { hasFailed: true };
  }

  override state = { hasFailed: false };

  override componentDidCatch(error: unknown): void {
    captureException(error);
  }

  override render(): ReactNode {
    return this.state.hasFailed ? this.props.fallback : this.props.children;
  }
}
