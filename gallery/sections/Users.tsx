import { Box } from '#design/Box';
import { UserDisplayName } from '#shared/components/UserDisplayName';
import { Example } from '../Example';
import type { Section } from '../section';

const amara = {
  username: 'amara',
  primaryText: 'Amara Okafor',
  secondaryText: 'Payments, on call until Friday',
};

export const section: Section = {
  title: 'Names of users',
  group: 'Cards and labels',
  Component: () => (
    <>
      <Example title="Inline">
        <UserDisplayName layout="inline" {...amara} />
        <UserDisplayName layout="inline" username="ines" primaryText=" " />
        <span>
          <UserDisplayName layout="inline" {...amara} primaryTextProps={{ bold: true }} /> is requesting
          access.
        </span>
        <Box width={200}>
          <UserDisplayName layout="inline" username="mallory" primaryText="Amara Okafor (amara), Payments" />
        </Box>
      </Example>
      <Example title="Stacked">
        <UserDisplayName layout="stacked" {...amara} />
        <UserDisplayName layout="stacked" username="ines" primaryText="Inês Duarte" />
        <UserDisplayName layout="stacked" username="jonas" secondaryText="Contractor" />
        <Box width={160}>
          <UserDisplayName
            layout="stacked"
            {...amara}
            username="amara.okafor@northlight.example"
            primaryTextProps={{ bold: true }}
          />
        </Box>
      </Example>
    </>
  ),
};
