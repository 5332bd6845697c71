export { FieldCheckbox } from './FieldCheckbox';
export { FieldInput, type FieldInputProps } from './FieldInput';
export { FieldTextArea, type FieldTextAreaProps } from './FieldTextArea';
export { type FieldProps, splitFieldProps, ValidatedField } from './ValidatedField';
