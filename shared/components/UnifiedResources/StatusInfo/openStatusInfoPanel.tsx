import { Fragment, type ReactNode } from 'react';
import type { InfoGuideConfig } from '#shared/components/SlidingSidePanel';
import { getResourceId } from '../resourceKey';
import type { ListedResource } from '../sharedResource';
import type { CheckedResource } from './resourceServer';
import { StatusInfoHeader } from './StatusInfoHeader';

interface StatusInfoPanel {
  resource: ListedResource;
  setInfoGuideConfig(config: InfoGuideConfig): void;
  /** Draws the content of the panel. */
  renderGuide(resource: CheckedResource): ReactNode;
}

/** Shows the health of a resource at the side. Kinds whose connection nobody watches have none. */
export function openStatusInfoPanel({ resource, setInfoGuideConfig, renderGuide }: StatusInfoPanel): void {
  if (resource.kind !== 'db' && resource.kind !== 'kube_cluster') return;
  const id = getResourceId(resource);
  setInfoGuideConfig({
    // The content for another resource starts anew.
    guide: <Fragment key={id}>{renderGuide(resource)}</Fragment>,
    id,
    title: <StatusInfoHeader resource={resource} />,
    panelWidth: 450,
  });
}
