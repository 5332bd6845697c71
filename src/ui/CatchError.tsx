import { Component, type ReactNode } from 'react';
import { ensureError, getErrorMessage, UnhandledCaseError } from '#common/error';
import { Logger } from '#common/logger';
import { FailedApp } from './FailedApp';

type Props = { children: ReactNode };

/** Shows what went wrong in place of an interface that can't be drawn. */
export class CatchError extends Component<Props, { caught?: { error: unknown } }> {
  override state: { caught?: { error: unknown } } = {};
  private readonly logger = new Logger('CatchError');

  static getDerivedStateFromError(error: unknown) {
    return { caught: { error } };
  }

  override componentDidCatch(error: unknown): void {
    if (error instanceof UnhandledCaseError) console.error('Unhandled case', describe(error.unhandledCase));
    this.logger.error('Caught', ensureError(error).stack ?? error);
  }

  override render(): ReactNode {
    const { caught } = this.state;
    return caught ? <FailedApp message={getErrorMessage(caught.error)} /> : this.props.children;
  }
}

function describe(value: unknown): string {
  try {
    return JSON.stringify(value);
  } catch (error) {
    return `Cannot stringify unhandled case: ${getErrorMessage(error)}`;
  }
}
