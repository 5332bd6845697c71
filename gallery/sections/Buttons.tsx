import { useState } from 'react';
import { Box } from '#design/Box';
import {
  Button,
  ButtonBorder,
  ButtonIcon,
  ButtonLink,
  ButtonPrimary,
  ButtonSecondary,
  ButtonSelect,
  ButtonText,
  ButtonWarning,
} from '#design/Button';
import { Flex } from '#design/Flex';
import { Plus, Refresh, Trash } from '#design/Icon';
import { Example } from '../Example';
import { InteractionStates } from '../InteractionStates';
import type { Section } from '../section';

const fills = ['filled', 'border', 'minimal'] as const;
const intents = ['neutral', 'primary', 'success', 'accent', 'danger', 'alert'] as const;
const sizes = ['small', 'medium', 'large', 'extra-large'] as const;

export const section: Section = {
  title: 'Buttons',
  group: 'Buttons and inputs',
  Component: () => (
    <>
      <Example title="By purpose">
        <ButtonPrimary>Connect</ButtonPrimary>
        <ButtonSecondary>Cancel</ButtonSecondary>
        <ButtonBorder>Details</ButtonBorder>
        <ButtonWarning>Delete</ButtonWarning>
        <ButtonText>Skip</ButtonText>
        <ButtonLink href="#buttons">Learn more</ButtonLink>
      </Example>
      <Example title="Fills and intents" note="The last of each row is disabled.">
        {fills.map((fill) => (
          <Flex key={fill} width="100%" flexWrap="wrap" gap={2}>
            {intents.map((intent) => (
              <Button key={intent} fill={fill} intent={intent}>
                {intent}
              </Button>
            ))}
            <Button fill={fill} disabled>
              disabled
            </Button>
          </Flex>
        ))}
      </Example>
      <Example title="States">
        {fills.map((fill) => (
          <Flex key={fill} width="100%" flexWrap="wrap" gap={2}>
            {(['neutral', 'primary'] as const).map((intent) => (
              <InteractionStates key={intent}>
                {(state) => (
                  <Button fill={fill} intent={intent} inputAlignment>
                    {state}
                  </Button>
                )}
              </InteractionStates>
            ))}
          </Flex>
        ))}
      </Example>
      <Example title="Sizes and paddings">
        {sizes.map((size) => (
          <Button key={size} size={size}>
            {size}
          </Button>
        ))}
        <Button compact>compact</Button>
        <Button inputAlignment>in line with an input</Button>
        <Button gap={2}>
          <Plus size="small" /> with a glyph
        </Button>
        <Button block textTransform="uppercase">
          as wide as its container
        </Button>
      </Example>
      <Example
        title="Glyphs only"
        note="Each needs a title that says what it does, or a label for screen readers."
      >
        {([0, 1, 2] as const).map((size) => (
          <ButtonIcon key={size} size={size} title="Refresh">
            <Refresh size={[16, 20, 24][size]} />
          </ButtonIcon>
        ))}
        <ButtonIcon title="Delete" color="interactive.solid.danger.default">
          <Trash />
        </ButtonIcon>
        <ButtonIcon title="Delete" disabled>
          <Trash />
        </ButtonIcon>
        <InteractionStates>
          {(state) => (
            <ButtonIcon title={state}>
              <Refresh size="medium" />
            </ButtonIcon>
          )}
        </InteractionStates>
      </Example>
      <Example title="One of several">
        <PeriodSelect />
        <Box width="100%">
          <PeriodSelect fullWidth />
        </Box>
        <PeriodSelect disabled />
      </Example>
    </>
  ),
};

function PeriodSelect(props: { fullWidth?: boolean; disabled?: boolean }) {
  const [period, setPeriod] = useState<'day' | 'week' | 'month'>('day');
  return (
    <ButtonSelect
      {...props}
      activeValue={period}
      onChange={setPeriod}
      options={[
        { value: 'day', label: 'Day' },
        { value: 'week', label: 'Week', tooltip: 'From Monday to Sunday' },
        { value: 'month', label: 'Calendar month', tooltip: 'Needs a longer history', disabled: true },
      ]}
    />
  );
}
