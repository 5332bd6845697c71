export { LabelContent } from './LabelContent';
export { LabelInput } from './LabelInput';
