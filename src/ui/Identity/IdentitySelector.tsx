import type { Ref } from 'react';
import { routing } from '#common/uri/routing';
import { styledWith } from '#design/styleProps';
import { theme } from '#design/theme';
import { ConnectionStatusIndicator } from '../frames/window/ConnectionStatusIndicator';
import { TopBarButton } from '../frames/window/TopBarButton';
import { useKeyboardShortcutFormatters } from '../hooks/useKeyboardShortcuts';
import { calculateDeviceTrustStatus } from './deviceTrust';
import { getProfileNameLetter, getUserWithClusterName } from './profileText';
import { UserIcon } from './UserIcon';
import type { Profile } from './useIdentity';

const surface = theme.colors.levels.surface;

/** Lies on a disc of its own, since the circle can have the sign's colour. */
const Warning = styledWith(ConnectionStatusIndicator)({
  position: 'absolute',
  top: 1.5,
  right: 1.5,
  background: surface,
  boxShadow: `0 0 0 3px ${surface}`,
});

type IdentitySelectorProps = {
  open: boolean;
  active?: Profile;
  onClick(): void;
  ref: Ref<HTMLButtonElement>;
};

export function IdentitySelector({ open, active, onClick, ref }: IdentitySelectorProps) {
  const { getLabelWithAccelerator } = useKeyboardShortcutFormatters();
  const cluster = active?.cluster;
  const user = cluster?.loggedInUser;
  const title = getLabelWithAccelerator('Open Profiles', 'openProfiles');
  const name =
    cluster &&
    getUserWithClusterName({ userName: user?.name, clusterName: routing.parseClusterName(cluster.uri) });
  return (
    <TopBarButton
      ref={ref}
      isOpened={open}
      title={name ? `${name}\n${title}` : title}
      aria-label="Open Profiles"
      onClick={onClick}
    >
      {active && cluster ? (
        <UserIcon letter={getProfileNameLetter(active.uri)} color={active.workspace.color}>
          {calculateDeviceTrustStatus(user) === 'requires-enrollment' && <Warning status="warning" />}
        </UserIcon>
      ) : (
        <UserIcon letter="+" />
      )}
    </TopBarButton>
  );
}
