import type { ComponentProps } from 'react';
import { Input } from '#design/Input';
import { type FieldProps, splitFieldProps, ValidatedField } from './ValidatedField';

type ControlProps = Pick<
  ComponentProps<typeof Input>,
  | 'ref'
  | 'autoComplete'
  | 'autoFocus'
  | 'defaultValue'
  | 'disabled'
  | 'icon'
  | 'id'
  | 'inputMode'
  | 'max'
  | 'min'
  | 'name'
  | 'placeholder'
  | 'size'
  | 'spellCheck'
  | 'type'
  | 'onBlur'
  | 'onChange'
  | 'onFocus'
  | 'onKeyDown'
  | 'onKeyPress'
>;

export interface FieldInputProps extends FieldProps<string>, ControlProps {
  readonly?: boolean;
}

/** A validated text field for one line. */
export function FieldInput({ readonly, ...props }: FieldInputProps) {
  const { field, control } = splitFieldProps<string, ControlProps>(props);
  return (
    <ValidatedField {...field}>
      {(state) => (
        <Input type="text" inputMode="text" autoComplete="off" {...control} readOnly={readonly} {...state} />
      )}
    </ValidatedField>
  );
}
