import { Session } from 'node:inspector';
import { Socket } from 'node:net';
import { cancelPipe } from './postgresProcess';

/** Runs in a thread of its own, and reaches into the busy one as a debugger does. */
new Socket({ fd: cancelPipe }).on('data', () => {
  const session = new Session();
  session.connectToMainThread();
  session.post('Runtime.evaluate', { expression: 'cancelQuery()' }, () => session.disconnect());
});
