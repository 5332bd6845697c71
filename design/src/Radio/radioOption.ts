import type { ReactNode } from 'react';

export interface RadioObjectOption<Value extends string = string> {
  value: Value;
  label: ReactNode;
  disabled?: boolean;
  /** What the choice means; only a `RadioGroup` shows it. */
  helperText?: ReactNode;
}

/** One of several choices; a plain string is value and label at once. */
export type RadioOption<Value extends string = string> = Value | RadioObjectOption<Value>;

export function isRadioObjectOption<Value extends string>(
  option: RadioOption<Value>,
): option is RadioObjectOption<Value> {
  return typeof option === 'object';
}

export function toObjectOption<Value extends string>(option: RadioOption<Value>): RadioObjectOption<Value> {
  return isRadioObjectOption(option) ? option : { value: option, label: option };
}
