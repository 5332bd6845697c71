export { Select } from './Select';
export { SelectAsync, type SelectAsyncProps } from './SelectAsync';
export type { SelectProps } from './selectProps';
