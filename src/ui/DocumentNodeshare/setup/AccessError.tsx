import type { ReactNode } from 'react';
import { Danger } from '#design/Alert';
import { Link } from '#design/Link';
import { NODESHARE_DOCUMENTATION_URL } from '../../documentation';
import type { NodeshareAccess } from '../../services/nodeshare/nodeshareAccess';

type NoAccess = Extract<NodeshareAccess, { status: 'no-access' }>;

/** Says why the user can't share this computer with the cluster. */
export function AccessError({ access }: { access: NoAccess }) {
  return <Danger mb={0}>{explain(access)}</Danger>;
}

function explain({ reason }: NoAccess): ReactNode {
  const documentation = <>See {linkTo('the documentation')} for more details.</>;
  switch (reason) {
    case 'unsupported-platform':
      return (
        <>
          Nodeshare is not supported on your operating system.
          <br />
          {documentation}
        </>
      );
    case 'insufficient-permissions':
      return (
        <>
          You have insufficient permissions to use Nodeshare. Reach out to your Varnek administrator to
          request {linkTo('additional permissions')}.
        </>
      );
    case 'sso-user':
      return <>Nodeshare does not work with SSO users. {documentation}</>;
  }
}

function linkTo(text: string): ReactNode {
  return <Link href={NODESHARE_DOCUMENTATION_URL}>{text}</Link>;
}
