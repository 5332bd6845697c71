import { ForegroundSession } from '../frames/tab/ForegroundSession';
import type { TerminalDocument } from '../services/terminals/terminalDocument';
import { TerminalComponent } from './TerminalComponent';

type DocumentTerminalProps = { doc: TerminalDocument; visible: boolean };

/** A tab with a terminal: a shell, an SSH session, or the client of a local proxy that already runs. */
export default function DocumentTerminal({ doc, visible }: DocumentTerminalProps) {
  return (
    <ForegroundSession connected visible={visible}>
      <TerminalComponent doc={doc} visible={visible} />
    </ForegroundSession>
  );
}
