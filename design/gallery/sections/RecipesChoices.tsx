/*
 * Shows the package's check boxes, radio buttons and switches in their states and sizes. The
 * section's component lays out the examples and leaves the assembly of each widget's parts to the
 * `Sample…` helpers below. Check boxes take their look from `interactionStates`; radio buttons and
 * switches appear only at rest or disabled.
 */
import { Checkbox, RadioGroup, Switch, useSlotRecipe } from '@chakra-ui/react';
import { Example } from '../Example';
import type { Section } from '../section';
import { interactionStates } from './interactionStates';

/**
 * The value `checked` takes three forms, and `as const` keeps `'indeterminate'` a literal, as the
 * check box's type demands.
 */
const checkedStates = [
  { name: 'clear', checked: false },
  { name: 'ticked', checked: true },
  { name: 'neither', checked: 'indeterminate' },
] as const;

export const section: Section = {
  title: 'Package check boxes, radio buttons and switches',
  group: 'Package components',
  // The check boxes mapped here get `checked` without a change handler, so they are controlled and
  // a click leaves them as they are. The switches get `defaultChecked` at most and can be toggled.
  Component: () => (
    <>
      {checkedStates.map(({ name, checked }) => (
        <Example key={name} title={`Check box, ${name}`}>
          {interactionStates.map((state) => (
            <SampleCheckbox key={state.name} checked={checked} label={state.name} marks={state.marks} />
          ))}
          <SampleCheckbox checked={checked} label="Disabled" disabled />
          <SampleCheckbox checked={checked} label="Size sm" size="sm" />
        </Example>
      ))}
      <Example title="A group of check boxes">
        <CheckboxGroup />
      </Example>
      <Example title="Radio buttons">
        <SampleRadioGroup label="Region" />
        <SampleRadioGroup label="Size sm, vertical" size="sm" orientation="vertical" />
        <SampleRadioGroup label="Disabled" disabled />
      </Example>
      {(['sm', 'lg'] as const).map((size) => (
        <Example key={size} title={`Switches of size ${size}`}>
          <SampleSwitch size={size} label="Off" />
          <SampleSwitch size={size} label="On" defaultChecked />
          <SampleSwitch size={size} label="Disabled, off" disabled />
          <SampleSwitch size={size} label="Disabled, on" disabled defaultChecked />
        </Example>
      ))}
    </>
  ),
};

interface SampleCheckboxProps extends Checkbox.RootProps {
  label: string;
  /**
   * Attributes for the control, not for the root; left out, nothing is added.
   */
  marks?: object;
}

/**
 * Everything except `label` and `marks` goes to the root, which passes the state on to its parts.
 * The marks go on the control, the part that draws the box.
 */
function SampleCheckbox({ label, marks, ...root }: SampleCheckboxProps) {
  return (
    <Checkbox.Root {...root}>
      <Checkbox.HiddenInput />
      <Checkbox.Control {...marks} />
      <Checkbox.Label>{label}</Checkbox.Label>
    </Checkbox.Root>
  );
}

function CheckboxGroup() {
  // Runs the recipe without variants and takes the styles of its `group` slot, which are handed to
  // the group through `css`.
  const { group } = useSlotRecipe({ key: 'checkbox' })();
  // The group decides what is ticked by comparing values, so `metrics` starts ticked and neither
  // child gets `checked`.
  return (
    <Checkbox.Group css={group} defaultValue={['metrics']}>
      <SampleCheckbox value="logs" label="Logs" />
      <SampleCheckbox value="metrics" label="Metrics" />
    </Checkbox.Group>
  );
}

function SampleRadioGroup({ label, ...root }: RadioGroup.RootProps & { label: string }) {
  // The defaults stand before the spread so that a caller can replace them:
  // `orientation="vertical"` wins over `horizontal`.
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
