import { useState } from 'react';
import { Box } from '#design/Box';
import { CheckboxInput } from '#design/CheckboxInput';
import { Flex } from '#design/Flex';
import { FieldRadio, Radio, RadioButton, RadioGroup } from '#design/Radio';
import { Stack } from '#design/Stack';
import { Text } from '#design/Text';
import { Toggle } from '#design/Toggle';
import { Example } from '../Example';
import { InteractionStates } from '../InteractionStates';
import type { Section } from '../section';

const sizes = ['large', 'small'] as const;

export const section: Section = {
  title: 'Toggles, check boxes and radio buttons',
  group: 'Buttons and inputs',
  Component: () => (
    <>
      <Example title="Toggles">
        {sizes.map((size) => (
          <SampleToggle key={size} size={size} />
        ))}
        <Toggle isToggled={false} onToggle={() => {}} disabled>
          <Text ml={2}>Disabled, off</Text>
        </Toggle>
        <Toggle isToggled onToggle={() => {}} disabled>
          <Text ml={2}>Disabled, on</Text>
        </Toggle>
      </Example>
      {sizes.map((size) => (
        <Example
          key={size}
          title={`Check boxes and radio buttons, ${size}`}
          note="Clear, set, and both disabled."
        >
          <CheckboxInput size={size} aria-label="Clear" />
          <CheckboxInput size={size} aria-label="Set" defaultChecked />
          <CheckboxInput size={size} aria-label="Disabled, clear" disabled />
          <CheckboxInput size={size} aria-label="Disabled, set" defaultChecked disabled />
          <Box width={32} />
          <RadioButton size={size} aria-label="Clear" name={size} />
          <RadioButton size={size} aria-label="Set" name={size} defaultChecked />
          <RadioButton size={size} aria-label="Disabled, clear" disabled />
          <RadioButton size={size} aria-label="Disabled, set" defaultChecked disabled />
        </Example>
      ))}
      <Example title="States">
        <InteractionStates>{(state) => <Controls name={state} />}</InteractionStates>
      </Example>
      <Example title="One of many">
        {sizes.map((size) => (
          <RadioGroup key={size} name={`upgrades-${size}`} size={size} options={upgradeOptions} flex={1} />
        ))}
      </Example>
      <Example title="Options that can't be changed">
        <FieldRadio label="Read-only" defaultChecked readOnly mb={0} />
        <FieldRadio label="Disabled" defaultChecked disabled mb={0} />
      </Example>
      <Example title="In one line">
        <SampleRadios />
      </Example>
    </>
  ),
};

const upgradeOptions = [
  { value: 'north', label: 'North', helperText: 'Follows the cluster that you work with most.' },
  { value: 'south', label: 'South', helperText: 'Waits for the weekly window.' },
  { value: 'lab', label: 'Lab', helperText: 'The cluster is offline.', disabled: true },
  'Ask me each time',
];

/** One of each control, clear and set. */
function Controls({ name }: { name: string }) {
  return (
    <Stack>
      <Text typography="body3">{name}</Text>
      {[false, true].map((isSet) => (
        <Flex key={String(isSet)} alignItems="center" gap={2}>
          <Toggle isToggled={isSet} onToggle={() => {}} />
          <CheckboxInput aria-label={name} defaultChecked={isSet} />
          <RadioButton aria-label={name} defaultChecked={isSet} />
        </Flex>
      ))}
    </Stack>
  );
}

function SampleToggle({ size }: { size: 'large' | 'small' }) {
  const [isToggled, setIsToggled] = useState(size === 'large');
  return (
    <Toggle size={size} isToggled={isToggled} onToggle={() => setIsToggled(!isToggled)}>
      <Text ml={2}>Share the clipboard</Text>
    </Toggle>
  );
}

function SampleRadios() {
  const [choice, setChoice] = useState('approve');
  return ['approve', 'deny', { value: 'promote', label: 'promote', disabled: true }].map((option) => {
    const value = typeof option === 'string' ? option : option.value;
    return (
      <Radio key={value} name="review" option={option} checked={choice === value} onChange={setChoice} />
    );
  });
}
