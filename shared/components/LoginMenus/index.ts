export { AwsLaunchButton } from './AwsLaunchButton';
export { type LoginItem, MenuInputType } from './loginItem';
export { MenuLogin, type MenuLoginProps } from './MenuLogin';
export { MenuLoginWithActionMenu } from './MenuLoginWithActionMenu';
