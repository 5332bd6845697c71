import path from 'node:path';
import { routing } from '#common/uri/routing';
import type { Report } from '#gen/varnek/lib/dore/diag/v1/report';
import type { GetServiceInfoResponse } from '#gen/varnek/lib/orvane/dore/v1/dore_service';
import type { Callbacks } from '../daemon/callbacks';
import { RpcFailure } from '../daemon/rpcFailure';
import { demoDirectoryOf, makePrivateDirectory, writePrivateFile } from '../files';
import type { ProfileStore } from '../profiles/profileStore';
import { clustersOf, rootClusters } from '../world/world';
import { diagnose } from './diagnostics';
import { findServedNames, isServed } from './servedNames';
import { SshConfiguration, type UserHome } from './sshConfiguration';

type Parts = {
  zeqHome: string;
  profiles: ProfileStore;
  callbacks: Callbacks;
  userHome: UserHome;
};

/**
 * The virtual network, without the network: that would change the computer itself. All else is there: what it serves,
 * what is in its way, and how it ends.
 */
export class Dore {
  readonly #parts: Parts;
  readonly #sshConfiguration: SshConfiguration;
  /** A program of another maker, which takes DOre's traffic. */
  isOtherVpnOn = false;
  #isRunning = false;

  constructor(parts: Parts) {
    this.#parts = parts;
    const dorePath = path.join(demoDirectoryOf(parts.zeqHome), 'dore', 'ssh_config');
    this.#sshConfiguration = new SshConfiguration(parts.userHome, dorePath);
  }

  async start(): Promise<void> {
    if (this.#isRunning) throw new RpcFailure('ALREADY_EXISTS', 'DOre is already running.');
    await this.#writeSshConfiguration();
    this.#isRunning = true;
  }

  stop(): void {
    this.#isRunning = false;
  }

  async describe(): Promise<GetServiceInfoResponse> {
    this.#requireRunning();
    const { zones, clusters } = await findServedNames(this.#parts.profiles);
    return {
      appDnsZones: zones,
      clusters,
      sshConfigured: await this.#sshConfiguration.includesDore(),
      doreSshConfigPath: this.#sshConfiguration.dorePath,
    };
  }

  async diagnose(): Promise<Report> {
    this.#requireRunning();
    const { zones, clusters } = await findServedNames(this.#parts.profiles);
    return await diagnose({
      dnsZones: [...zones, ...clusters],
      sshConfiguration: this.#sshConfiguration,
      isOtherVpnOn: this.isOtherVpnOn,
    });
  }

  async configureSshClients(): Promise<void> {
    await this.#sshConfiguration.includeDore();
  }

  /** Stops without having been asked to. */
  async crash(error: string): Promise<void> {
    this.#requireRunning();
    this.#isRunning = false;
    await this.#parts.callbacks.application.reportUnexpectedDoreShutdown({ error });
  }

  /** Plays a program that connects to a name, and tells how that went. */
  async lookUp(hostname: string): Promise<string> {
    this.#requireRunning();
    const names = await findServedNames(this.#parts.profiles);
    if (isServed(hostname, names)) return `${hostname} is reached through DOre.`;
    if (names.expiredProfiles.length === 0) return `${hostname} belongs to no cluster: DOre leaves it alone.`;
    await this.#parts.callbacks.application.reportDoreSessionExpired({
      rootClusterUris: names.expiredProfiles.map((rootClusterId) => routing.getClusterUri({ rootClusterId })),
      hostname,
    });
    return `DOre can't tell whether ${hostname} belongs to ${names.expiredProfiles.join(' or ')}: the session there has expired.`;
  }

  #requireRunning(): void {
    if (!this.#isRunning) throw new RpcFailure('FAILED_PRECONDITION', 'DOre is not running.');
  }

  /** Tells whoever tries an address why nothing is there. */
  async #writeSshConfiguration(): Promise<void> {
    const { dorePath } = this.#sshConfiguration;
    const hosts = rootClusters.flatMap(clustersOf).map(({ name }) => `*.${name}`);
    const explanation = 'The demo makes no virtual network. Connect to this server in Varnek Lumio.';
    await makePrivateDirectory(path.dirname(dorePath));
    await writePrivateFile(dorePath, `Host ${hosts.join(' ')}\n  ProxyCommand echo "${explanation}" >&2\n`);
  }
}
