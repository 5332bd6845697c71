import { type ReactNode, useState } from 'react';
import { Box } from '#design/Box';
import {
  AnotherSessionActive,
  type DesktopControls,
  DesktopSessionControls,
  DisconnectedState,
} from '#shared/components/DesktopSession';
import { Example } from '../Example';
import type { Section } from '../section';

const nothing = () => {};

const controls: DesktopControls = {
  isConnected: true,
  latencyStats: { client: 12, server: 48 },
  canShareDirectory: true,
  directorySharingMessage: 'Share local directories with this Windows desktop.',
  sharedDirectories: [],
  onAddSharedDirectory: nothing,
  onRemoveSharedDirectory: nothing,
  canRemoveSharedDirectory: true,
  canShareMultipleDirectories: true,
  maxSharedDirectories: 10,
  isSharingClipboard: true,
  clipboardSharingMessage: 'Clipboard Sharing enabled.',
  alerts: [],
  onRemoveAlert: nothing,
  hiDpiEnabled: false,
  onToggleHiDpi: nothing,
  screenIsHiDpi: true,
  hiDpiSupported: true,
  onCtrlAltDel: nothing,
  onDisconnect: nothing,
};

export const section: Section = {
  title: 'Desktop sessions',
  group: 'Messages and status',
  Component: () => (
    <>
      <Example title="Controls" note="They are in the window's lower bar, and their menus open above it.">
        <SampleControls />
        <DesktopSessionControls
          {...controls}
          latencyStats={{ client: 160, server: 420 }}
          canShareMultipleDirectories={false}
          canShareDirectory={false}
          isSharingClipboard={false}
          clipboardSharingMessage="Clipboard Sharing disabled by Varnek RBAC."
        />
      </Example>
      <Example title="No picture">
        <Screen>
          <DisconnectedState
            desktopName="bergen-pc-01"
            message={{ title: 'The desktop service has gone.' }}
            onRetry={nothing}
          />
        </Screen>
        <Screen>
          <DisconnectedState
            desktopName="bergen-pc-01"
            message={{ kind: 'info', details: 'An administrator has ended your session.' }}
            onRetry={nothing}
          />
        </Screen>
        <Screen>
          <AnotherSessionActive desktopName="bergen-pc-01" onContinue={nothing} />
        </Screen>
      </Example>
    </>
  ),
};

/** Controls that respond: directories can be added, up to the limit, and alerts removed. */
function SampleControls() {
  const [sharedDirectories, setDirectories] = useState([{ id: 2, name: 'Documents' }]);
  const [hiDpiEnabled, setHiDpiEnabled] = useState(false);
  const [alerts, setAlerts] = useState<DesktopControls['alerts']>([
    {
      id: '1',
      severity: 'warn',
      content: { title: 'Warning', description: "The licence of this desktop's server ends in three days." },
    },
    {
      id: '2',
      severity: 'info',
      content: { title: 'Notice', description: 'Updates are installed tonight.' },
    },
  ]);
  return (
    <DesktopSessionControls
      {...controls}
      sharedDirectories={sharedDirectories}
      onAddSharedDirectory={() =>
        setDirectories((others) => {
          const id = (others.at(-1)?.id ?? 1) + 1;
          return [...others, { id, name: `Project ${id}` }];
        })
      }
      onRemoveSharedDirectory={(removed) => setDirectories((all) => all.filter(({ id }) => id !== removed))}
      hiDpiEnabled={hiDpiEnabled}
      onToggleHiDpi={() => setHiDpiEnabled(!hiDpiEnabled)}
      alerts={alerts}
      onRemoveAlert={(removed) => setAlerts((all) => all.filter(({ id }) => id !== removed))}
    />
  );
}

function Screen({ children }: { children: ReactNode }) {
  return (
    <Box width={560} height={300} bg="levels.sunken">
      {children}
    </Box>
  );
}
