import { P } from '#design/Text';
import type { ReloginReason } from '../services/dialogs/dialog';
import { getTargetDesc } from '../services/login/reloginReason';

/** Why somebody who has logged in before is asked again. */
export function Reason({ reason }: { reason: ReloginReason }) {
  const { name, user } = getTargetDesc(reason);
  return (
    <P px={5} mb={4} style={{ overflowWrap: 'anywhere' }}>
      You tried to connect to <strong>{name}</strong>
      {user && (
        <>
          {' '}
          as <strong>{user}</strong>
        </>
      )}{' '}
      but your session has expired. Please log in to refresh the session.
    </P>
  );
}
