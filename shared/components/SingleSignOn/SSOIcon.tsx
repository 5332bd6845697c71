import { Key } from '#design/Icon';
import { ResourceIcon, type ResourceIconName } from '#design/ResourceIcon';

const logos = new Map<string, ResourceIconName>([
  ['microsoft', 'microsoft'],
  ['github', 'github'],
  ['bitbucket', 'atlassianbitbucket'],
  ['google', 'google'],
  ['okta', 'okta'],
]);

/** The logo of a single-sign-on provider, or a key for one without. */
export function SSOIcon({ type }: { type: string }) {
  const logo = logos.get(type.toLowerCase());
  return logo ? <ResourceIcon name={logo} width={24} height={24} /> : <Key />;
}
