import type { Channel } from '../link/channel';
import type { AcknowledgedStream, Calls, Mirror, Notices } from '../link/messages';

/** What the main process does on each message of the page. A handler's failure reaches the page as a record. */
export type MainProcessHandlers = {
  calls: {
    [Name in keyof Calls]: (
      ...args: Parameters<Calls[Name]>
    ) => ReturnType<Calls[Name]> | Promise<ReturnType<Calls[Name]>>;
  };
  notices: { [Name in Exclude<keyof Notices, 'log'>]: (args: Notices[Name]) => void };
  streams: { [Name in AcknowledgedStream]: (channel: Channel) => void };
  readMirror(): Mirror;
};
