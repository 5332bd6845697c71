export { type FieldLayout, fieldLayout } from './FieldBox';
export { FieldCheckbox } from './FieldCheckbox';
export { FieldInput, type FieldInputProps } from './FieldInput';
export { FieldTextArea, type FieldTextAreaProps } from './FieldTextArea';
export { HelperTextLine } from './HelperTextLine';
export { type FieldProps, ValidatedField } from './ValidatedField';
