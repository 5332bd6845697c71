/** A login to a root cluster, as it is kept on disk. It holds no secret: the clusters of this world need none. */
export type Session = {
  user: string;
  roles: string[];
  /** The access requests whose roles the user has assumed. */
  activeRequests: string[];
  validUntil: Date;
};

/** What this computer knows of a root cluster; without a session nobody is logged in. */
export type Profile = { proxyHost: string; session?: Session };

export function isValid(session: Session): boolean {
  return session.validUntil.getTime() > Date.now();
}

export function formatProfile(profile: Profile): string {
  return `${JSON.stringify(profile, null, 2)}\n`;
}

/** Reads a profile's text; the error of a broken one is worded for the person who has to mend it. */
export function parseProfile(text: string): Profile {
  const { proxyHost, session } = asRecord(JSON.parse(text), 'the profile');
  return {
    proxyHost: asText(proxyHost, 'proxyHost'),
    session: session === undefined ? undefined : parseSession(asRecord(session, 'session')),
  };
}

function parseSession(session: Record<string, unknown>): Session {
  const validUntil = new Date(asText(session.validUntil, 'session.validUntil'));
  if (Number.isNaN(validUntil.getTime())) throw new Error('session.validUntil is not a date');
  return {
    user: asText(session.user, 'session.user'),
    roles: asTexts(session.roles, 'session.roles'),
    activeRequests: asTexts(session.activeRequests, 'session.activeRequests'),
    validUntil,
  };
}

function asRecord(value: unknown, name: string): Record<string, unknown> {
  if (typeof value !== 'object' || value === null) throw new Error(`${name} is not a record`);
  return { ...value };
}

function asText(value: unknown, name: string): string {
  if (typeof value !== 'string' || value === '') throw new Error(`${name} is not a text`);
  return value;
}

function asTexts(value: unknown, name: string): string[] {
  if (!Array.isArray(value)) throw new Error(`${name} is not a list`);
  return value.map((entry) => asText(entry, name));
}
