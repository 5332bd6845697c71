import { Button, Menu, Popover, Portal, Tooltip } from '@chakra-ui/react';
import { ChevronRight } from '#design/Icon';
import { CloseButton } from '#design/system/components/CloseButton';
import { Example } from '../../Example';
import type { Section } from '../../section';

export const section: Section = {
  title: 'Menu, popover and tooltip',
  group: 'System components',
  Component: () => (
    <>
      <Example title="Menus">
        <SampleMenu size="md" />
        <SampleMenu size="sm" />
      </Example>
      <Example title="Popover and tooltip">
        <SamplePopover />
        <SampleTooltip />
      </Example>
    </>
  ),
};

function SampleMenu({ size }: { size: 'sm' | 'md' }) {
  return (
    <Menu.Root size={size}>
      <Menu.Trigger asChild>
        <Button variant="outline">Menu of size {size}</Button>
      </Menu.Trigger>
      <Portal>
        <Menu.Positioner>
          <Menu.Content maxWidth="3xs">
            <Menu.ItemGroup>
              <Menu.ItemGroupLabel>Session</Menu.ItemGroupLabel>
              <Menu.Item value="connect">
                <Menu.ItemText>Connect</Menu.ItemText>
                <Menu.ItemCommand>Ctrl+O</Menu.ItemCommand>
              </Menu.Item>
              <Menu.Item value="long">
                <Menu.ItemText>An item whose text is far too long for the menu</Menu.ItemText>
              </Menu.Item>
              <Menu.Item value="forward" disabled>
                <Menu.ItemText>Forward a port</Menu.ItemText>
              </Menu.Item>
            </Menu.ItemGroup>
            <Menu.Separator />
            <Submenu size={size} />
          </Menu.Content>
        </Menu.Positioner>
      </Portal>
    </Menu.Root>
  );
}

function Submenu({ size }: { size: 'sm' | 'md' }) {
  return (
    <Menu.Root size={size} positioning={{ placement: 'right-start' }}>
      <Menu.TriggerItem>
        <Menu.ItemText>More</Menu.ItemText>
        <ChevronRight size="small" />
      </Menu.TriggerItem>
      <Portal>
        <Menu.Positioner>
          <Menu.Content>
            <Menu.Item value="copy">Copy the address</Menu.Item>
            <Menu.CheckboxItem value="pin" checked>
              <Menu.ItemText>Pinned</Menu.ItemText>
              <Menu.ItemIndicator />
            </Menu.CheckboxItem>
          </Menu.Content>
        </Menu.Positioner>
      </Portal>
    </Menu.Root>
  );
}

function SamplePopover() {
  return (
    <Popover.Root>
      <Popover.Trigger asChild>
        <Button variant="outline">Popover</Button>
      </Popover.Trigger>
      <Portal>
        <Popover.Positioner>
          <Popover.Content>
            <Popover.Arrow />
            <Popover.CloseTrigger asChild>
              <CloseButton />
            </Popover.CloseTrigger>
            <Popover.Header>Health</Popover.Header>
            <Popover.Body>Every agent of this cluster answers.</Popover.Body>
            <Popover.Footer>
              <Button size="sm">Details</Button>
            </Popover.Footer>
          </Popover.Content>
        </Popover.Positioner>
      </Portal>
    </Popover.Root>
  );
}

function SampleTooltip() {
  return (
    <Tooltip.Root openDelay={0}>
      <Tooltip.Trigger asChild>
        <Button variant="outline">Tooltip</Button>
      </Tooltip.Trigger>
      <Portal>
        <Tooltip.Positioner>
          <Tooltip.Content>
            <Tooltip.Arrow />A tooltip says in a few words what a widget does, and wraps when it has more to
            say than fits in one line.
          </Tooltip.Content>
        </Tooltip.Positioner>
      </Portal>
    </Tooltip.Root>
  );
}
