import { type ComponentType, memo, Suspense } from 'react';
import { Text } from '#design/Text';
import type { WorkspaceDocument } from '../services/documents/document';
import { Document } from './Document';
import { type DocumentViewProps, documentViews } from './documentViews';

type Props = { doc: WorkspaceDocument; visible: boolean };

/** Draws a tab with the view of its kind, again only when the tab itself or its visibility changes. */
export const DocumentView = memo(function DocumentView({ doc, visible }: Props) {
  // The table gives the view of this very kind.
  const View = documentViews[doc.kind] as ComponentType<DocumentViewProps<never>> | undefined;
  if (!View) return <UnsupportedDocument doc={doc} visible={visible} />;
  return (
    <Suspense fallback={<Document visible={visible} />}>
      <View doc={doc as never} visible={visible} />
    </Suspense>
  );
});

function UnsupportedDocument({ doc, visible }: Props) {
  return (
    <Document visible={visible} justifyContent="center">
      <Text mt={10}>Document kind "{doc.kind}" is not supported.</Text>
    </Document>
  );
}
