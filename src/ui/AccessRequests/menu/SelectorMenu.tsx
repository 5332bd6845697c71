import { useEffect, useRef } from 'react';
import type { RootClusterUri } from '#common/uri/routing';
import { ListAddCheck } from '#design/Icon';
import { Popover } from '#design/Popover';
import { useDelayedRepeatedAttempt } from '#shared/hooks/useDelayedRepeatedAttempt';
import { TopBarButton } from '../../frames/window/TopBarButton';
import { useClusterField } from '../../hooks/useCluster';
import { useClusterAccessRequests } from '../../hooks/useClusterAccessRequests';
import { RequestsMenu } from './RequestsMenu';

type Props = { rootClusterUri: RootClusterUri };

/** The quick way to the access requests of a cluster, if it takes any. */
export function SelectorMenu({ rootClusterUri }: Props) {
  const canUse = useClusterField(rootClusterUri, 'features')?.advancedAccessWorkflows;
  return canUse && <MenuButton rootClusterUri={rootClusterUri} />;
}

function MenuButton({ rootClusterUri }: Props) {
  const requests = useClusterAccessRequests(rootClusterUri);
  const { isMenuOpen } = requests.state;
  // Here, and not in the menu: each opening asks for the list again, and keeps the last one in sight meanwhile.
  const list = useDelayedRepeatedAttempt(requests.state.list);
  const button = useRef<HTMLButtonElement>(null);
  useEffect(() => {
    void requests.fetchRequests();
    return requests.closeMenu;
  }, [requests]);

  return (
    <>
      <TopBarButton
        ref={button}
        title="Access Requests"
        aria-haspopup="menu"
        isOpened={isMenuOpen}
        onClick={requests.openMenu}
      >
        <ListAddCheck size="medium" />
      </TopBarButton>
      <Popover
        open={isMenuOpen}
        onClose={requests.closeMenu}
        anchorEl={() => button.current}
        anchorOrigin={{ vertical: 'bottom', horizontal: 'right' }}
        transformOrigin={{ vertical: 'top', horizontal: 'right' }}
        updatePositionOnChildResize
        trapFocus
        popoverCss={{ maxWidth: 'min(560px, 90%)' }}
      >
        <RequestsMenu rootClusterUri={rootClusterUri} list={list} />
      </Popover>
    </>
  );
}
