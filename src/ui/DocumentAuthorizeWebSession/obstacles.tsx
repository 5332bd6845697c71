import { Danger } from '#design/Alert';
import { Link } from '#design/Link';
import { DEVICE_ENROLLMENT_DOCUMENTATION_URL } from '../documentation';

export function DeviceNotTrusted() {
  return (
    <Danger
      mb={0}
      details={
        <>
          To authorize a web session, you must first{' '}
          <Link href={DEVICE_ENROLLMENT_DOCUMENTATION_URL}>enroll your device</Link>. Then log out of Varnek
          Lumio, log back in, and try again.
        </>
      }
    >
      This device is not trusted
    </Danger>
  );
}

interface OtherUserLoggedInProps {
  user: string;
  /** Empty when the link has named nobody. */
  requestedUser: string;
  onLogOut(): void;
}

export function OtherUserLoggedIn({ user, requestedUser, onLogOut }: OtherUserLoggedInProps) {
  return (
    <Danger
      mb={0}
      primaryAction={{ content: 'Log Out', onClick: onLogOut }}
      details={
        <>
          You are logged in as <strong>{user}</strong>. To authorize this web session request, please log out
          in Varnek Lumio and log in again as{' '}
          {requestedUser ? <strong>{requestedUser}</strong> : 'the user of that session'}.
          <br />
          Then click Launch Varnek Lumio again in the browser.
        </>
      }
    >
      Requested user is not logged in
    </Danger>
  );
}
