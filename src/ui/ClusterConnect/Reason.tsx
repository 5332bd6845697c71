import { P } from '#design/Text';
import type { ReloginReason } from '../services/dialogs/dialog';
import { getTargetDesc } from '../services/login/reloginReason';

/** Explains why the user has to log in again. */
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
