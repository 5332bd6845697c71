export { FieldCheckbox } from './FieldCheckbox';
export { FieldInput, type FieldInputProps } from './FieldInput';
export { FieldTextArea } from './FieldTextArea';
export { type FieldProps, splitFieldProps, ValidatedField } from './ValidatedField';
