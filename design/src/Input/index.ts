export { Input } from './Input';
export { type TextFieldSize, textFieldBase, textFieldStates } from './textFieldStyle';
