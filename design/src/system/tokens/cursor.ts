import { tokens } from './tokens';

export const cursor = tokens({
  button: 'pointer',
  switch: 'pointer',
  disabled: 'not-allowed',
  checkbox: 'default',
  menuitem: 'default',
  option: 'default',
  radio: 'default',
  slider: 'default',
});
