/** The title of a dialog in which the user proves who they are. */
export function IdentityTitle({ host }: { host: string }) {
  return (
    <>
      Verify your identity on <strong>{host}</strong>
    </>
  );
}
