import type { CSSObject } from '@emotion/react';
import type { ComponentProps, ReactNode } from 'react';
import { styledWith } from '#design/styleProps';
import { TextArea } from '#design/TextArea';
import { type FieldProps, splitFieldProps, ValidatedField } from './ValidatedField';

type ControlProps = Pick<
  ComponentProps<typeof TextArea>,
  | 'ref'
  | 'autoComplete'
  | 'autoFocus'
  | 'defaultValue'
  | 'disabled'
  | 'id'
  | 'name'
  | 'placeholder'
  | 'resizable'
  | 'size'
  | 'spellCheck'
  | 'onBlur'
  | 'onChange'
  | 'onFocus'
  | 'onKeyDown'
  | 'onKeyPress'
>;

export interface FieldTextAreaProps extends Omit<FieldProps<string>, 'toolTipContent'>, ControlProps {
  tooltipContent?: ReactNode;
  readonly?: boolean;
  textAreaCss?: CSSObject;
}

const Control = styledWith(TextArea)<{ textAreaCss?: CSSObject }>(
  { display: 'block', width: '100%' },
  ({ textAreaCss }) => textAreaCss,
);

/** A validated text field for several lines. */
export function FieldTextArea({ readonly, tooltipContent, textAreaCss, ...props }: FieldTextAreaProps) {
  const { field, control } = splitFieldProps<string, ControlProps>(props);
  return (
    <ValidatedField {...field} toolTipContent={tooltipContent}>
      {(state) => (
        <Control
          autoComplete="off"
          resizable
          {...control}
          required={false}
          readOnly={readonly}
          textAreaCss={textAreaCss}
          {...state}
        />
      )}
    </ValidatedField>
  );
}
