import type { ComponentType, ReactNode } from 'react';
import type { ParametrizedAction } from '../services/search/searchAction';
import { ActionPicker } from './ActionPicker';
import { ParameterPicker } from './ParameterPicker';

/** What the open search shows around its text field. */
export type SearchPicker = {
  picker: ComponentType<{ input: ReactNode }>;
  /** Of the text field. */
  placeholder: string;
};

export const actionPicker: SearchPicker = { picker: ActionPicker, placeholder: 'Search or jump to…' };

export function getParameterPicker(action: ParametrizedAction): SearchPicker {
  return {
    picker: ({ input }) => <ParameterPicker input={input} action={action} />,
    placeholder: action.parameter.placeholder,
  };
}
