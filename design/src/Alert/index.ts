export { ActionButton, type AlertAction } from './ActionButton';
export { Alert, Danger, Info, Success, Warning } from './Alert';
export type { AlertKind } from './alertKinds';
