import { Server } from '@grpc/grpc-js';
import { autoUpdateServiceDefinition } from '#gen/varnek/lib/orvane/auto_update/v1/auto_update_service.grpc-server';
import { terminalServiceDefinition } from '#gen/varnek/lib/orvane/v1/terminal_service.grpc-server';
import { CommandError, homeDirectory, parseFlags } from '../commands/command';
import { serveControl } from '../control/controlServer';
import { makePrivateDirectory } from '../profiles/files';
import { addFirstProfiles } from '../profiles/login';
import { ProfileStore } from '../profiles/profileStore';
import { makeAutoUpdateService } from './autoUpdateService';
import { Callbacks } from './callbacks';
import { Calls } from './calls';
import { makeControlHandler } from './controlHandler';
import { Faults } from './faults';
import { Journal } from './journal';
import { makePlainLink } from './link';
import { listen, portOf } from './listen';
import { Preferences } from './preferences';
import { SignOns } from './signOns';
import { makeTerminalService } from './terminalService';

const flags = {
  debug: { type: 'boolean' },
  insecure: { type: 'boolean' },
  'hardware-key-agent': { type: 'boolean' },
  addr: { type: 'string' },
  'certs-dir': { type: 'string' },
  'pellig-addr': { type: 'string' },
  'kubeconfigs-dir': { type: 'string' },
  'agents-dir': { type: 'string' },
  'installation-id': { type: 'string' },
  'add-keys-to-agent': { type: 'string' },
} as const;

/** `zeq daemon start`: serves the application until it is told to stop. */
export async function startDaemon(args: string[]): Promise<number> {
  const { values } = parseFlags(args, flags);
  if (!values.addr) throw new CommandError('Name the address to listen on with --addr=<address>.');

  // Whatever the daemon makes from here on, sockets included, is for its owner alone.
  process.umask(0o077);
  const home = homeDirectory();
  await makePrivateDirectory(home);
  const profiles = new ProfileStore(home);
  if (await profiles.isNew()) await addFirstProfiles(profiles);

  const link = makePlainLink();
  const journal = new Journal();
  const faults = new Faults();
  const calls = new Calls(journal, faults);
  const callbacks = new Callbacks(journal, link.clientCredentials);
  const signOns = new SignOns();

  const server = new Server();
  server.addService(
    terminalServiceDefinition,
    makeTerminalService({ calls, callbacks, profiles, preferences: new Preferences(home), signOns }),
  );
  server.addService(autoUpdateServiceDefinition, makeAutoUpdateService(calls, profiles));
  const stopControl = await serveControl(
    home,
    process.platform,
    makeControlHandler({ callbacks, faults, journal, signOns }),
  );
  const listener = await listen(values.addr, server, link);
  console.log(`{LUMIO_GRPC_PORT: ${portOf(listener)}}`);

  await new Promise((resolve) => {
    for (const signal of ['SIGTERM', 'SIGINT', 'SIGBREAK'] as const) process.once(signal, resolve);
  });
  listener.close();
  stopControl();
  process.exit(0);
}
