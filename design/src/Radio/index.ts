export { FieldRadio } from './FieldRadio';
export { Radio } from './Radio';
export { RadioButton } from './RadioButton';
export { RadioGroup } from './RadioGroup';
export { isRadioObjectOption, type RadioObjectOption, type RadioOption } from './radioOption';
