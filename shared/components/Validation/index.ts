export {
  alwaysValid,
  type Check,
  type Rule,
  requiredAll,
  requiredField,
  requiredToken,
  type ValidationResult,
} from './rules';
export { useRule } from './useRule';
export { ValidatedForm } from './ValidatedForm';
export { useValidation, Validation } from './Validation';
export type { Validator } from './Validator';
export { validateFields } from './validateFields';
