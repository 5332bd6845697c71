export { FieldSelect, type FieldSelectProps } from './FieldSelect';
export { FieldSelectAsync, type FieldSelectAsyncProps } from './FieldSelectAsync';
