import { routing } from '#common/uri/routing';
import { DocumentGateway } from '../DocumentGateway/DocumentGateway';
import { DocumentGatewayApp } from '../DocumentGatewayApp/DocumentGatewayApp';
import type { DocumentViewProps } from '../frames/tab/DocumentViewProps';

/** Databases and applications share one kind of document, but each has a view of its own. */
export default function GatewayOfTarget(props: DocumentViewProps<'doc.gateway'>) {
  const { targetUri } = props.doc;
  return routing.isDatabaseUri(targetUri) ? (
    <DocumentGateway {...props} databaseUri={targetUri} />
  ) : (
    <DocumentGatewayApp {...props} appUri={targetUri} />
  );
}
