export { type StepComponentProps, StepSlider } from './StepSlider';
