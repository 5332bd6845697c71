import { type ComponentProps, type ReactNode, useRef, useState } from 'react';
import { Box } from '#design/Box';
import { ButtonBorder, ButtonText } from '#design/Button';
import { Popover } from '#design/Popover';
import { Text } from '#design/Text';
import { theme } from '#design/theme';
import { Example } from '../Example';
import type { Section } from '../section';

export const section: Section = {
  title: 'Popovers',
  group: 'Floating widgets',
  Component: () => (
    <>
      <Example
        title="Beside an element"
        note="A point of the popover is put on a point of the element. The popover stays within the window."
      >
        <SamplePopover
          name="Above"
          anchorOrigin={{ vertical: 'top', horizontal: 'center' }}
          transformOrigin={{ vertical: 'bottom', horizontal: 'center' }}
        />
        <SamplePopover
          name="Below"
          anchorOrigin={{ vertical: 'bottom', horizontal: 'center' }}
          transformOrigin={{ vertical: 'top', horizontal: 'center' }}
        />
        <SamplePopover
          name="Left"
          anchorOrigin={{ vertical: 'center', horizontal: 'left' }}
          transformOrigin={{ vertical: 'center', horizontal: 'right' }}
        />
        <SamplePopover
          name="Right"
          anchorOrigin={{ vertical: 'center', horizontal: 'right' }}
          transformOrigin={{ vertical: 'center', horizontal: 'left' }}
        />
        <SamplePopover name="Over" arrow={false} popoverCss={undefined} />
      </Example>
      <Example
        title="Growing content"
        note="The bottom right corner stays in place while the list above it grows."
      >
        <SamplePopover
          name="Grow"
          arrow={false}
          popoverCss={undefined}
          anchorOrigin={{ vertical: 'top', horizontal: 'right' }}
          transformOrigin={{ vertical: 'bottom', horizontal: 'right' }}
          growDirections="top-left"
          trapFocus
        >
          <GrowingList />
        </SamplePopover>
      </Example>
    </>
  ),
};

interface SamplePopoverProps extends Partial<ComponentProps<typeof Popover>> {
  name: string;
  children?: ReactNode;
}

/** A panel with an arrow has no shadow, so its background sets it off from the page. */
const colored = { background: theme.colors.levels.deep };

function SamplePopover({ name, children, ...popover }: SamplePopoverProps) {
  const button = useRef<HTMLButtonElement>(null);
  const [isOpen, setIsOpen] = useState(false);
  return (
    <>
      <ButtonBorder ref={button} onClick={() => setIsOpen(!isOpen)}>
        {name}
      </ButtonBorder>
      <Popover
        arrow
        popoverMargin={4}
        popoverCss={colored}
        {...popover}
        open={isOpen}
        onClose={() => setIsOpen(false)}
        anchorEl={() => button.current}
      >
        {children ?? (
          <Box p={3} width={240}>
            <Text typography="h3">Three sessions</Text>
            <Text typography="body3">They end when you log out of the cluster.</Text>
          </Box>
        )}
      </Popover>
    </>
  );
}

function GrowingList() {
  const [length, setLength] = useState(1);
  return (
    <Box p={3}>
      {Array.from({ length }, (_, i) => `Line ${i + 1}`).map((line) => (
        <Text key={line}>{line}</Text>
      ))}
      <ButtonText onClick={() => setLength(length + 1)}>Add a line</ButtonText>
    </Box>
  );
}
