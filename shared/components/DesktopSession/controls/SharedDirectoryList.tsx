import { ButtonIcon, ButtonPrimary } from '#design/Button';
import { Flex } from '#design/Flex';
import { Cross, FolderPlus, FolderShared, Plus } from '#design/Icon';
import { styledWith } from '#design/styleProps';
import { H2, Text } from '#design/Text';
import { theme } from '#design/theme';
import { MenuActionIcon } from '#shared/components/MenuActionIcon';
import type { DesktopControls } from '../desktopControls';
import { MenuPanel } from './MenuPanel';
import { opensUpward } from './menuPlaces';

const List = styledWith('ul')({
  maxHeight: 240,
  margin: `${theme.space[3]}px 0 0`,
  padding: 0,
  overflowY: 'auto',
  listStyle: 'none',
});

/** The directories that a desktop can use as drives, and a button for one more. */
export function SharedDirectoryList(controls: DesktopControls) {
  const { sharedDirectories, canShareDirectory, directorySharingMessage } = controls;
  return (
    <MenuActionIcon
      Icon={FolderPlus}
      tooltip={directorySharingMessage}
      buttonIconProps={{ size: 0, disabled: !canShareDirectory, 'aria-label': directorySharingMessage }}
      menuProps={opensUpward}
    >
      <MenuPanel>
        <Flex alignItems="center" justifyContent="space-between" gap={2}>
          <H2>{getHeading(sharedDirectories.length)}</H2>
          <ShareButton {...controls} />
        </Flex>
        {sharedDirectories.length > 0 && (
          <List aria-label="Shared directories">
            {sharedDirectories.map(({ id, name }) => (
              <Flex as="li" key={id} alignItems="center" gap={2} py={1}>
                <FolderShared size="small" color="text.muted" />
                <Text title={name} whiteSpace="nowrap" style={{ flex: 1 }}>
                  {name}
                </Text>
                {controls.canRemoveSharedDirectory && (
                  <ButtonIcon
                    size={0}
                    title={`Stop sharing ${name}`}
                    onClick={() => controls.onRemoveSharedDirectory(id)}
                  >
                    <Cross size="small" />
                  </ButtonIcon>
                )}
              </Flex>
            ))}
          </List>
        )}
      </MenuPanel>
    </MenuActionIcon>
  );
}

function getHeading(count: number): string {
  if (count === 0) return 'Share a directory';
  return count === 1 ? '1 shared directory' : `${count} shared directories`;
}

function ShareButton({ sharedDirectories, maxSharedDirectories, onAddSharedDirectory }: DesktopControls) {
  const isFull = sharedDirectories.length >= maxSharedDirectories;
  return (
    <ButtonPrimary
      size="small"
      compact
      disabled={isFull}
      title={
        isFull ? `Cannot share more than ${maxSharedDirectories} directories at once` : 'Share a directory'
      }
      onClick={onAddSharedDirectory}
    >
      <Plus size="small" />
    </ButtonPrimary>
  );
}
