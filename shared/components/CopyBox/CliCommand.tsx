import { useEffect, useState } from 'react';
import { Indicator } from '#design/Indicator';
import { LineButton, Prompt, TerminalBox, TerminalLine } from './terminalLine';

/** A shorter wait is not shown, so that the command doesn't flicker. */
const loadingDelayMs = 200;

interface CliCommandProps {
  cliCommand: string;
  button?: { onClick: () => void; text?: string };
  /** Whether the command is being regenerated or can't be used yet. */
  isLoading: boolean;
  /** Lets a long command wrap; otherwise it stays on one line, which scrolls. */
  wrapContent?: boolean;
}

/** A command with a button that runs it. */
export function CliCommand({ cliCommand, button, isLoading, wrapContent = false }: CliCommandProps) {
  const showsLoading = useLongLoading(isLoading);
  return (
    <TerminalBox width="100%">
      <TerminalLine wraps={wrapContent} style={{ opacity: showsLoading ? 0.72 : undefined }}>
        <Prompt />
        <span>{cliCommand}</span>
      </TerminalLine>
      {showsLoading && <Indicator delay="none" size="large" color="light" />}
      {button && (
        <LineButton size="small" disabled={showsLoading} onClick={button.onClick}>
          {button.text ?? 'Run'}
        </LineButton>
      )}
    </TerminalBox>
  );
}

function useLongLoading(isLoading: boolean): boolean {
  const [isLong, setIsLong] = useState(false);
  useEffect(() => {
    if (!isLoading) return;
    const timer = setTimeout(() => setIsLong(true), loadingDelayMs);
    return () => {
      clearTimeout(timer);
      setIsLong(false);
    };
  }, [isLoading]);
  return isLoading && isLong;
}
