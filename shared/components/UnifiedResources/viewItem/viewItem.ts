import type { ReactNode } from 'react';
import type { Glyph } from '#design/Icon';
import type { Label } from '#gen/varnek/lib/orvane/v1/label';

/** How any resource is drawn, as a card or as a row. */
export interface UnifiedResourceViewItem {
  name: string;
  /** The logo. */
  primaryIconName: string;
  SecondaryIcon: Glyph;
  ActionButton: ReactNode;
  labels: Label[];
  cardViewProps: { primaryDesc?: string; secondaryDesc?: string };
  listViewProps: { resourceType?: string; description?: string; addr?: string };
  requiresRequest: boolean;
  /** The health status, which only databases and Kubernetes clusters have. */
  status?: string;
}
