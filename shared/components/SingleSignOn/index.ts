export { ButtonSso } from './ButtonSso';
export { guessProviderType, type SsoProviderType } from './guessProviderType';
export { SSOIcon } from './SSOIcon';
