import { ForegroundSession } from '../frames/tab/ForegroundSession';
import type { TerminalDocument } from '../services/terminals/terminalDocument';
import { TerminalComponent } from './TerminalComponent';

type DocumentTerminalProps = { doc: TerminalDocument; visible: boolean };

/**
 * A tab with a terminal: a shell, an SSH session, or the client of a local proxy that is already there. What runs in
 * it ends while the application is in the background, and starts anew when the tab is seen again.
 */
export default function DocumentTerminal({ doc, visible }: DocumentTerminalProps) {
  return (
    <ForegroundSession connected visible={visible}>
      <TerminalComponent doc={doc} visible={visible} />
    </ForegroundSession>
  );
}
