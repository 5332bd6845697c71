export { FieldSelect } from './FieldSelect';
export { FieldSelectAsync } from './FieldSelectAsync';
