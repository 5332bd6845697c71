export { Label } from './Label';
export { LabelButtonWithIcon } from './LabelButtonWithIcon';
