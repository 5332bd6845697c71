export { AwsLaunchButton } from './AwsLaunchButton';
export { type LoginItem, MenuInputType } from './loginItem';
export { MenuLogin } from './MenuLogin';
export { MenuLoginWithActionMenu } from './MenuLoginWithActionMenu';
