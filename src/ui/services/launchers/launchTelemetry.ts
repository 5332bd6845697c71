import type { DocumentOrigin } from '../documents/document';

/** Where the user started the connection, for usage reports. */
export type LaunchTelemetry = { origin: DocumentOrigin };
