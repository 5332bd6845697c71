export { Label, type LabelProps } from './Label';
export { LabelButtonWithIcon, LabelWithHoverAffect } from './LabelButtonWithIcon';
