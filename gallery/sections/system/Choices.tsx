import { Checkbox, RadioGroup, Switch, useSlotRecipe } from '@chakra-ui/react';
import { Example } from '../../Example';
import { InteractionStates } from '../../InteractionStates';
import type { Section } from '../../section';

const checkedStates = [
  { name: 'clear', checked: false },
  { name: 'ticked', checked: true },
  { name: 'neither', checked: 'indeterminate' },
] as const;

export const section: Section = {
  title: 'Check boxes, radio buttons and switches',
  group: 'System components',
  Component: () => (
    <>
      {checkedStates.map(({ name, checked }) => (
        <Example key={name} title={`Check box, ${name}`}>
          <InteractionStates>
            {(state) => <SampleCheckbox checked={checked} label={state} />}
          </InteractionStates>
          <SampleCheckbox checked={checked} label="Disabled" disabled />
          <SampleCheckbox checked={checked} label="Size sm" size="sm" />
        </Example>
      ))}
      <Example title="A group of check boxes">
        <CheckboxGroup />
      </Example>
      <Example title="Radio buttons">
        <InteractionStates>{(state) => <SampleRadioGroup label={state} />}</InteractionStates>
        <SampleRadioGroup label="Disabled" disabled />
      </Example>
      <Example title="Radio buttons, size sm, vertical">
        <SampleRadioGroup label="Region" size="sm" orientation="vertical" />
      </Example>
      {[false, true].map((isOn) => (
        <Example key={String(isOn)} title={`Switch, ${isOn ? 'on' : 'off'}`}>
          <InteractionStates>
            {(state) => <SampleSwitch defaultChecked={isOn} label={state} />}
          </InteractionStates>
          <SampleSwitch defaultChecked={isOn} label="Disabled" disabled />
          <SampleSwitch defaultChecked={isOn} label="Size lg" size="lg" />
        </Example>
      ))}
    </>
  ),
};

function SampleCheckbox({ label, ...root }: Checkbox.RootProps & { label: string }) {
  return (
    <Checkbox.Root {...root}>
      <Checkbox.HiddenInput />
      <Checkbox.Control />
      <Checkbox.Label>{label}</Checkbox.Label>
    </Checkbox.Root>
  );
}

function CheckboxGroup() {
  const { group } = useSlotRecipe({ key: 'checkbox' })();
  return (
    <Checkbox.Group css={group} defaultValue={['metrics']}>
      <SampleCheckbox value="logs" label="Logs" />
      <SampleCheckbox value="metrics" label="Metrics" />
    </Checkbox.Group>
  );
}

function SampleRadioGroup({ label, ...root }: RadioGroup.RootProps & { label: string }) {
  return (
    <RadioGroup.Root defaultValue="North" orientation="horizontal" {...root}>
      <RadioGroup.Label>{label}</RadioGroup.Label>
      {['North', 'South'].map((region) => (
        <RadioGroup.Item key={region} value={region}>
          <RadioGroup.ItemHiddenInput />
          <RadioGroup.ItemIndicator />
          <RadioGroup.ItemText>{region}</RadioGroup.ItemText>
        </RadioGroup.Item>
      ))}
    </RadioGroup.Root>
  );
}

function SampleSwitch({ label, ...root }: Switch.RootProps & { label: string }) {
  return (
    <Switch.Root {...root}>
      <Switch.HiddenInput />
      <Switch.Control />
      <Switch.Label>{label}</Switch.Label>
    </Switch.Root>
  );
}
