export { LabelInput } from './LabelInput';
