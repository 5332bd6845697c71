export { Label, type LabelProps } from './Label';
export { LabelButtonWithIcon } from './LabelButtonWithIcon';
