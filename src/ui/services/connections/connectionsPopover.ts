import { Store } from '#shared/libs/stores/store';

/** The list, and the panel behind it. */
export type ConnectionsStep = 'connections' | 'dore';

type State = {
  isOpen: boolean;
  /** What the popover begins with when it opens. */
  stepToOpen: ConnectionsStep;
};

/** The popover of the connections, for whoever has something to show there. */
export class ConnectionsPopover extends Store<State> {
  constructor() {
    super({ isOpen: false, stepToOpen: 'connections' });
  }

  readonly open = (stepToOpen: ConnectionsStep = 'connections'): void => {
    this.publish({ isOpen: true, stepToOpen });
  };

  readonly close = (): void => {
    this.change({ isOpen: false });
  };

  readonly toggle = (): void => {
    if (this.state.isOpen) this.close();
    else this.open();
  };
}
