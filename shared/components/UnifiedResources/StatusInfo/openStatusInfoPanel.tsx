import { Fragment, type ReactNode } from 'react';
import type { InfoGuideConfig } from '#shared/components/SlidingSidePanel';
import { getResourceId } from '../resourceKey';
import type { ListedResource } from '../sharedResource';
import { isCheckedResource } from './resourceServer';
import { StatusInfoHeader } from './StatusInfoHeader';

interface StatusInfoPanel {
  resource: ListedResource;
  setInfoGuideConfig(config: InfoGuideConfig): void;
  /** The content of the panel. */
  guide: ReactNode;
}

/** Shows the health of a resource at the side. Kinds whose connection nobody watches have none. */
export function openStatusInfoPanel({ resource, setInfoGuideConfig, guide }: StatusInfoPanel): void {
  if (!isCheckedResource(resource)) return;
  const id = getResourceId(resource);
  setInfoGuideConfig({
    // The content for another resource starts anew.
    guide: <Fragment key={id}>{guide}</Fragment>,
    id,
    title: <StatusInfoHeader resource={resource} />,
    panelWidth: 450,
  });
}
