import { DoreSliderStep } from '../../Dore/DoreSliderStep';
import type { ConnectionsStep } from '../../services/connections/connectionsPopover';
import { ConnectionsSliderStep } from './ConnectionsSliderStep';

/** What the popover shows, one step at a time, in the order in which they slide. */
export const connectionsSteps = {
  connections: ConnectionsSliderStep,
  dore: DoreSliderStep,
} satisfies Record<ConnectionsStep, unknown>;
