export { ButtonSso } from './ButtonSso';
export { guessProviderType } from './guessProviderType';
export { SSOIcon } from './SSOIcon';
