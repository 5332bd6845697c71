import { routing } from '#common/uri/routing';
import { DocumentGatewayApp } from '../DocumentGatewayApp/DocumentGatewayApp';
import type { DocumentViewProps } from '../frames/tab/DocumentViewProps';
import { DocumentGateway } from './DocumentGateway';

/** Databases and applications share one kind of tab, and differ in what the user has to know. */
export default function GatewayOfTarget(props: DocumentViewProps<'doc.gateway'>) {
  return routing.isDatabaseUri(props.doc.targetUri) ? (
    <DocumentGateway {...props} />
  ) : (
    <DocumentGatewayApp {...props} />
  );
}
