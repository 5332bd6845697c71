import { Box } from '#design/Box';
import { Magnifier } from '#design/Icon';
import { Input } from '#design/Input';
import { LabelContent, LabelInput } from '#design/LabelInput';
import { TextArea } from '#design/TextArea';
import { Example } from '../Example';
import { InteractionStates } from '../InteractionStates';
import type { Section } from '../section';

const sizes = ['large', 'medium', 'small'] as const;

export const section: Section = {
  title: 'Text fields',
  group: 'Buttons and inputs',
  Component: () => (
    <>
      <Example title="Sizes">
        {sizes.map((size) => (
          <Input key={size} size={size} placeholder={size} width={240} />
        ))}
        {sizes.map((size) => (
          <Input
            key={size}
            size={size}
            icon={Magnifier}
            hasError
            defaultValue="north-1.example"
            width={240}
          />
        ))}
      </Example>
      <Example title="States">
        <InteractionStates>{(state) => <Input placeholder={state} width={200} />}</InteractionStates>
        <Input defaultValue="Editable" width={240} />
        <Input defaultValue="In error" hasError width={240} />
        <Input defaultValue="Read-only" readOnly width={240} />
        <Input defaultValue="Disabled" disabled icon={Magnifier} width={240} />
        <Input placeholder="Disabled and empty" disabled width={240} />
      </Example>
      <Example title="Several lines">
        {sizes.map((size) => (
          <TextArea key={size} size={size} placeholder={size} width={240} />
        ))}
        <TextArea defaultValue="Its height can be dragged" resizable width={240} />
        <TextArea defaultValue="In error" hasError width={240} />
        <TextArea defaultValue="Disabled" disabled width={240} />
      </Example>
      <Example title="Labels" note="A click on a label focuses its field.">
        <Box width={240}>
          <LabelInput htmlFor="gallery-reason">
            <LabelContent required tooltipContent="Your reviewers read this first.">
              Reason
            </LabelContent>
          </LabelInput>
          <Input id="gallery-reason" />
        </Box>
        <Box width={240}>
          <LabelInput hasError htmlFor="gallery-address">
            Address
          </LabelInput>
          <Input id="gallery-address" hasError />
        </Box>
      </Example>
    </>
  ),
};
