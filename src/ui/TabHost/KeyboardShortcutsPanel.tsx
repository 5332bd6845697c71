import type { KeyboardShortcutAction } from '#common/config/keymap';
import { styledWith } from '#design/styleProps';
import { theme } from '#design/theme';
import { Document } from '../frames/tab/Document';
import { useAppContext } from '../hooks/useAppContext';
import { useKeyboardShortcutFormatters } from '../hooks/useKeyboardShortcuts';

const Grid = styledWith('dl')({
  display: 'grid',
  gridTemplateColumns: '1fr 1fr',
  gap: `${theme.space[2]}px ${theme.space[3]}px`,
  alignItems: 'center',
  margin: 'auto',
});

const Title = styledWith('dt')({ textAlign: 'right' });

const Accelerator = styledWith('dd')({
  justifySelf: 'start',
  margin: 0,
  padding: `${theme.space[1]}px ${theme.space[2]}px`,
  borderRadius: theme.radii[2],
  background: theme.colors.spotBackground[0],
  fontFamily: theme.fonts.mono,
  ...theme.typography.body3,
});

const shortcuts: [title: string, action: KeyboardShortcutAction][] = [
  ['Open New Tab', 'newTab'],
  ['Open New Terminal Tab', 'newTerminalTab'],
  ['Go To Next Tab', 'nextTab'],
  ['Open Connections', 'openConnections'],
  ['Open Clusters', 'openClusters'],
  ['Open Profiles', 'openProfiles'],
];

const terminalShortcuts: typeof shortcuts = [
  ['Copy in Terminal', 'terminalCopy'],
  ['Paste in Terminal', 'terminalPaste'],
];

/** What a workspace without tabs shows. */
export function KeyboardShortcutsPanel() {
  const { getAccelerator } = useKeyboardShortcutFormatters();
  const isMac = useAppContext().mainProcessClient.getRuntimeSettings().platform === 'darwin';
  return (
    <Document visible aria-label="Keyboard shortcuts">
      <Grid>
        {(isMac ? shortcuts : [...shortcuts, ...terminalShortcuts]).map(([title, action]) => (
          <div key={action} style={{ display: 'contents' }}>
            <Title>{title}</Title>
            <Accelerator>{getAccelerator(action, { useWhitespaceSeparator: true })}</Accelerator>
          </div>
        ))}
      </Grid>
    </Document>
  );
}
