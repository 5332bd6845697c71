import type { DocumentKind, DocumentOfKind } from '../../services/documents/document';

export type DocumentViewProps<Kind extends DocumentKind> = {
  doc: DocumentOfKind<Kind>;
  /** Whether the user sees the document; it stays mounted while not. */
  visible: boolean;
};
