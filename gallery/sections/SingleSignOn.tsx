import { Stack } from '#design/Stack';
import { ButtonSso, guessProviderType } from '#shared/components/SingleSignOn';
import { Example } from '../Example';
import type { Section } from '../section';

const providers = ['Microsoft', 'GitHub', 'Bitbucket', 'Google', 'Okta', 'Northlight staff'];

export const section: Section = {
  title: 'Single sign-on',
  group: 'Buttons and inputs',
  Component: () => (
    <Example title="A button for each provider" note="The logo is guessed from the name.">
      <Stack gap={3} width={360} alignItems="stretch">
        {providers.map((name) => (
          <ButtonSso key={name} title={name} ssoType={guessProviderType(name, 'oidc')} />
        ))}
        <ButtonSso title="Disabled" disabled />
      </Stack>
    </Example>
  ),
};
