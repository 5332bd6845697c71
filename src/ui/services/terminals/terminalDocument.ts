import type {
  DocumentGatewayCliClient,
  DocumentGatewayKube,
  DocumentTerminalShell,
  DocumentZeqNode,
  WorkspaceDocument,
} from '../documents/document';

/** The tabs that run something in a terminal. */
export type TerminalDocument =
  DocumentTerminalShell | DocumentZeqNode | DocumentGatewayKube | DocumentGatewayCliClient;

const terminalKinds: readonly string[] = [
  'doc.terminal_shell',
  'doc.terminal_zeq_node',
  'doc.gateway_kube',
  'doc.gateway_cli_client',
] satisfies TerminalDocument['kind'][];

export function isTerminalDocument(document: WorkspaceDocument): document is TerminalDocument {
  return terminalKinds.includes(document.kind);
}
