import { Store } from '#shared/libs/stores/store';
import type { MainProcessClient } from '#src/bridge/page/mainProcessClient';

/** Whether the application runs without a window that anybody sees. */
export class BackgroundMode extends Store<boolean> {
  constructor(mainProcessClient: MainProcessClient) {
    super(false);
    mainProcessClient.subscribeToIsInBackgroundMode(({ isInBackgroundMode }) =>
      this.publish(isInBackgroundMode),
    );
  }
}
