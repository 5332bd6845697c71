/*
 * Samples of the package's buttons, inputs, choices and date picker, exported one by one for
 * something else to render, as there is no `section` export. Hover, focus and press are imitated
 * with the data attributes in `states`, so that all of them can be seen at once and without a
 * pointer. The `Sample…` helpers put together the parts of a check box, a radio group and a
 * switch, and `Row` lines the results up.
 */
import {
  Button,
  Checkbox,
  DatePicker,
  Field,
  Input,
  Portal,
  parseDate,
  RadioGroup,
  SimpleGrid,
  Stack,
  Switch,
  useSlotRecipe,
} from '@chakra-ui/react';
import type { ReactNode } from 'react';
import { CloseButton } from '#design/system/components/CloseButton';

// This variant is the theme's own: the styling layer's types don't know it.
const pill = { shape: 'pill' };

/**
 * Shared by the buttons, the close buttons and the inputs, so a size added here must exist for all
 * three. The switches list their own two.
 */
const sizes = ['sm', 'md', 'lg'] as const;

/** Marks with which a widget shows a state that a pointer or a key would bring about. */
const states = {
  resting: {},
  hover: { 'data-hover': '' },
  focus: { 'data-focus-visible': '' },
  active: { 'data-active': '' },
};

/**
 * Lines samples up by their middle, so that widgets of different heights can share a row.
 */
function Row({ children }: { children: ReactNode }) {
  return (
    <Stack direction="row" align="center" gap="3" wrap="wrap">
      {children}
    </Stack>
  );
}

/**
 * A row has five buttons for its variant: the four entries of `states` and a disabled one.
 * Disabled is a real prop, which is why it isn't among the marks. The last row compares the sizes.
 */
export function RecipesButtons() {
  return (
    <Stack gap="3">
      {(['solid', 'subtle', 'outline', 'ghost'] as const).map((variant) => (
        <Row key={variant}>
          {Object.entries(states).map(([name, marks]) => (
            <Button key={name} variant={variant} {...marks}>
              {variant}, {name}
            </Button>
          ))}
          <Button variant={variant} disabled>
            {variant}, disabled
          </Button>
        </Row>
      ))}
      <Row>
        {sizes.map((size) => (
          <Button key={size} size={size}>
            Size {size}
          </Button>
        ))}
        {sizes.map((size) => (
          <CloseButton key={size} size={size} />
        ))}
      </Row>
    </Stack>
  );
}

/**
 * The first grid sets states on the input itself, the second on the `Field.Root` around it. There
 * the root passes `required`, `invalid` or `disabled` on to the label, the input and the texts, so
 * the inputs inside don't repeat it. The error text shows only because its root is invalid, and
 * the required mark only because its root is required.
 */
export function RecipesInputs() {
  return (
    <Stack gap="3" maxWidth="3xl">
      <SimpleGrid columns={3} gap="3">
        {sizes.map((size) => (
          <Input key={size} size={size} placeholder={`Size ${size}`} />
        ))}
        <Input placeholder="Pointer over it" data-hover="" />
        <Input placeholder="Keyboard focus" data-focus-visible="" />
        <Input placeholder="Pill" {...pill} />
        <Input defaultValue="Read-only" readOnly />
        <Input defaultValue="Disabled" disabled />
        <Input defaultValue="Invalid" aria-invalid />
      </SimpleGrid>
      <SimpleGrid columns={3} gap="5">
        <Field.Root required>
          <Field.Label>
            Name
            <Field.RequiredIndicator />
          </Field.Label>
          <Input />
          <Field.HelperText>Shown to your team.</Field.HelperText>
        </Field.Root>
        <Field.Root invalid>
          <Field.Label>Address</Field.Label>
          <Input defaultValue="proxy:" />
          <Field.ErrorText>The port is missing.</Field.ErrorText>
        </Field.Root>
        <Field.Root disabled>
          <Field.Label>Cluster</Field.Label>
          <Input defaultValue="north" />
        </Field.Root>
        <Field.Root orientation="horizontal">
          <Field.Label>A long label in 80 pixels</Field.Label>
          <Input />
        </Field.Root>
      </SimpleGrid>
    </Stack>
  );
}

/**
 * The first check boxes belong to a group and can be ticked. Those in the rows below get a fixed
 * `checked` without a handler, so a click doesn't change them and each keeps the state its label
 * names.
 */
export function RecipesChoices() {
  // The recipe runs without variants here; only the styles of its `group` slot are used, for the
  // box around the first three.
  const checkboxStyles = useSlotRecipe({ key: 'checkbox' })();
  return (
    <Stack gap="5">
      <Checkbox.Group css={checkboxStyles.group} defaultValue={['metrics']}>
        <SampleCheckbox value="logs" label="Logs" />
        <SampleCheckbox value="metrics" label="Metrics" />
        <SampleCheckbox value="small" label="Small" size="sm" />
      </Checkbox.Group>
      {(['unticked', 'ticked', 'indeterminate'] as const).map((value) => (
        <Row key={value}>
          {Object.entries(states).map(([name, marks]) => (
            <SampleCheckbox
              key={name}
              checked={checkedState[value]}
              label={`${value}, ${name}`}
              marks={marks}
            />
          ))}
          <SampleCheckbox checked={checkedState[value]} label={`${value}, disabled`} disabled />
        </Row>
      ))}
      <Row>
        <SampleRadioGroup label="Region" />
        <SampleRadioGroup label="Small, vertical" size="sm" orientation="vertical" />
        <SampleRadioGroup label="Disabled" disabled />
      </Row>
      <Row>
        {(['sm', 'lg'] as const).map((size) => (
          <Row key={size}>
            <SampleSwitch size={size} label={`Size ${size}, off`} />
            <SampleSwitch size={size} label="on" defaultChecked />
            <SampleSwitch size={size} label="disabled, off" disabled />
            <SampleSwitch size={size} label="disabled, on" disabled defaultChecked />
          </Row>
        ))}
      </Row>
    </Stack>
  );
}

/**
 * Turns the words that serve as labels and keys into values for `checked`: `unticked` becomes
 * false, while `indeterminate` stays a string. It may stand below `RecipesChoices` because it is
 * read only when that renders, after the whole module has run.
 */
const checkedState = { unticked: false, ticked: true, indeterminate: 'indeterminate' } as const;

interface SampleCheckboxProps extends Checkbox.RootProps {
  label: string;
  /**
   * Data attributes for a state, such as `data-hover`; they end up on the control.
   */
  marks?: object;
}

/**
 * Takes `label` and `marks` out before the spread, so that neither reaches the root as an
 * attribute.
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

/**
 * The spread follows the defaults, so a caller's `orientation` or `defaultValue` wins. The label
 * names the whole group; the regions are fixed.
 */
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

/**
 * Replaces the recipe's own type of `size` with two names and makes it required, so a sample can't
 * fall back to a default size unnoticed.
 */
function SampleSwitch({
  label,
  ...root
}: Omit<Switch.RootProps, 'size'> & { size: 'sm' | 'lg'; label: string }) {
  return (
    <Switch.Root {...root}>
      <Switch.HiddenInput />
      <Switch.Control />
      <Switch.Label>{label}</Switch.Label>
    </Switch.Root>
  );
}

/**
 * Picks a range, so there are two inputs: index 0 is the start and index 1 the end. The range and
 * the latest day allowed are fixed, and don't move with the day on which the gallery is opened.
 */
export function RecipesDatePicker() {
  // The calendar goes through a `Portal` so that no box around the sample can clip it. All three
  // views are in the tree, but the picker shows one at a time, and the header of each leads to the
  // others.
  return (
    <DatePicker.Root
      selectionMode="range"
      defaultValue={[parseDate('2026-03-10'), parseDate('2026-03-18')]}
      max={parseDate('2026-03-28')}
    >
      <DatePicker.Label>Period</DatePicker.Label>
      <DatePicker.Control>
        <DatePicker.Input index={0} />
        <DatePicker.Input index={1} />
        <DatePicker.Trigger>▾</DatePicker.Trigger>
        <DatePicker.ClearTrigger />
      </DatePicker.Control>
      <Portal>
        <DatePicker.Positioner>
          <DatePicker.Content>
            <DatePicker.View view="day">
              <DatePicker.Header />
              <DatePicker.DayTable />
            </DatePicker.View>
            <DatePicker.View view="month">
              <DatePicker.Header />
              <DatePicker.MonthTable />
            </DatePicker.View>
            <DatePicker.View view="year">
              <DatePicker.Header />
              <DatePicker.YearTable />
            </DatePicker.View>
            <DatePicker.PresetTrigger value="last7Days">Last 7 days</DatePicker.PresetTrigger>
          </DatePicker.Content>
        </DatePicker.Positioner>
      </Portal>
    </DatePicker.Root>
  );
}
