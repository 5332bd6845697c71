import type {
  DocumentGatewayCliClient,
  DocumentGatewayKube,
  DocumentTerminalShell,
  DocumentZeqNode,
} from '../documents/document';

/** The tabs that run something in a terminal. */
export type TerminalDocument =
  DocumentTerminalShell | DocumentZeqNode | DocumentGatewayKube | DocumentGatewayCliClient;
