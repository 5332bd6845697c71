import { Flex } from '#design/Flex';
import { Key, Tags } from '#design/Icon';
import { Label, LabelButtonWithIcon } from '#design/Label';
import { Example } from '../Example';
import type { Section } from '../section';

const kinds = [
  'primary',
  'secondary',
  'warning',
  'danger',
  'success',
  'outline-primary',
  'outline-secondary',
  'outline-success',
  'outline-warning',
  'outline-danger',
] as const;

export const section: Section = {
  title: 'Labels',
  group: 'Cards and labels',
  Component: () => (
    <>
      <Example title="Kinds" note="For the state of a process or a resource, use a status pill instead.">
        {kinds.map((kind) => (
          <Label key={kind} kind={kind}>
            {kind}
          </Label>
        ))}
      </Example>
      <Example title="Under the pointer" note="With a hover state, for labels that react to a click.">
        <Flex data-imitate="hover" flexWrap="wrap" gap={3}>
          {kinds.map((kind) => (
            <Label key={kind} kind={kind} withHoverState>
              {kind}
            </Label>
          ))}
        </Flex>
      </Example>
      <Example title="Reached by the keyboard">
        <LabelButtonWithIcon kind="secondary" title="env: production" withHoverState>
          env: production
        </LabelButtonWithIcon>
        <LabelButtonWithIcon kind="outline-secondary" IconLeft={Tags}>
          12 labels
        </LabelButtonWithIcon>
        <LabelButtonWithIcon kind="outline-primary" IconRight={Key} withHoverState>
          access
        </LabelButtonWithIcon>
      </Example>
    </>
  ),
};
