import { type ComponentProps, useRef, useState } from 'react';
import { ButtonBorder } from '#design/Button';
import { Key, Logout, Trash } from '#design/Icon';
import {
  ButtonWithMenu,
  Menu,
  MenuItem,
  MenuItemIcon,
  MenuItemSectionLabel,
  MenuItemSectionSeparator,
} from '#design/Menu';
import { Text } from '#design/Text';
import { Example } from '../Example';
import type { Section } from '../section';

export const section: Section = {
  title: 'Menus',
  group: 'Floating widgets',
  Component: () => (
    <>
      <Example title="Menus" note="The arrow keys lead through the entries, Enter chooses one.">
        <SampleMenu name="Below" getContentAnchorEl={null}>
          <MenuItemSectionLabel>north.example</MenuItemSectionLabel>
          <MenuItem>
            <MenuItemIcon>
              <Key />
            </MenuItemIcon>
            Change the password
          </MenuItem>
          <MenuItem disabled>
            <MenuItemIcon>
              <Trash />
            </MenuItemIcon>
            Forget this cluster
          </MenuItem>
          <MenuItemSectionSeparator />
          <MenuItemSectionLabel>This window</MenuItemSectionLabel>
          <MenuItem>
            <MenuItemIcon>
              <Logout />
            </MenuItemIcon>
            Log out everywhere
          </MenuItem>
        </SampleMenu>
        <SampleMenu name="Level with its first entry">
          <MenuItem>Newest first</MenuItem>
          <MenuItem>By name</MenuItem>
        </SampleMenu>
        <SampleMenu name="Longer than the window" getContentAnchorEl={null}>
          {Array.from({ length: 60 }, (_, index) => `server-${index + 1}.north.example`).map((name) => (
            <MenuItem key={name}>{name}</MenuItem>
          ))}
        </SampleMenu>
      </Example>
      <Example title="A button with a menu">
        <ConnectButton />
        <ConnectButton width={200} size="large" />
      </Example>
    </>
  ),
};

function SampleMenu({ name, ...menu }: { name: string } & Partial<ComponentProps<typeof Menu>>) {
  const button = useRef<HTMLButtonElement>(null);
  const [isOpen, setIsOpen] = useState(false);
  return (
    <>
      <ButtonBorder ref={button} onClick={() => setIsOpen(true)}>
        {name}
      </ButtonBorder>
      <Menu {...menu} open={isOpen} onClose={() => setIsOpen(false)} anchorEl={() => button.current} />
    </>
  );
}

function ConnectButton(props: Pick<ComponentProps<typeof ButtonWithMenu>, 'width' | 'size'>) {
  const [login, setLogin] = useState('no one');
  return (
    <>
      <ButtonWithMenu {...props} text="Connect" onClick={() => setLogin('root')}>
        <MenuItemSectionLabel>Connect as</MenuItemSectionLabel>
        {['alice', 'bob'].map((name) => (
          <MenuItem key={name} onClick={() => setLogin(name)}>
            {name}
          </MenuItem>
        ))}
      </ButtonWithMenu>
      <Text>Connected as {login}</Text>
    </>
  );
}
