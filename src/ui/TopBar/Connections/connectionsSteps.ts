import { ConnectionsSliderStep } from './ConnectionsSliderStep';

/** What the popover shows, one step at a time, in the order in which they slide. */
export const connectionsSteps = { connections: ConnectionsSliderStep };

export type ConnectionsStep = keyof typeof connectionsSteps;
