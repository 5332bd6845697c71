import type { ClusterMap } from '#common/clusterEvents';
import { Logger } from '#common/logger';
import { Turns } from '#common/turns';
import type { RootClusterUri } from '#common/uri/routing';
import { settleAll } from '#src/system/settleAll';

/** What runs on this computer, or lies ready to run, in the name of a cluster's user. */
export type Belonging = {
  rootClusterUri: RootClusterUri;
  /** The name of the user; empty when there is none. */
  owner: string;
  end(): Promise<void>;
};

/** Finds belongings of one kind. One about which nothing can be learned leaves the others to be found. */
export type FindBelongings = (clusters: ClusterMap) => Promise<(Belonging | Promise<Belonging>)[]>;

/**
 * Ends what belongs to nobody who is logged in. A log-out may come in a terminal, while there is no page that could hear
 * of it, or while the application doesn't run: so what counts is who is logged in, and not who has logged out.
 */
export class LoginGuard {
  private readonly logger = new Logger('LoginGuard');
  private readonly turns = new Turns();
  private clusters: ClusterMap | undefined;
  private isWaiting = false;

  constructor(private readonly kinds: readonly FindBelongings[]) {}

  readonly followClusters = (clusters: ClusterMap): void => {
    this.clusters = clusters;
    this.compare();
  };

  /** To be called also when something was made that may have taken longer than its user was there. */
  compare(): void {
    if (this.isWaiting) return;
    this.isWaiting = true;
    void this.turns.take(async () => {
      this.isWaiting = false;
      try {
        // Until the clusters are known, nobody can tell who is logged in.
        if (this.clusters) await this.endBelongingsOfOthers(this.clusters);
      } catch (error) {
        this.logger.error(
          'Not everything of users who are gone has ended; the next change tries again',
          error,
        );
      }
    });
  }

  private async endBelongingsOfOthers(clusters: ClusterMap): Promise<void> {
    // What can't be found or ended leaves the rest to be ended all the same.
    await settleAll(
      this.kinds.map(async (find) => {
        const findings = await find(clusters);
        await settleAll(
          findings.map(async (finding) => {
            const belonging = await finding;
            if (!mayStay(belonging, clusters)) await this.end(belonging);
          }),
        );
      }),
    );
  }

  private async end({ rootClusterUri, owner, end }: Belonging): Promise<void> {
    this.logger.info('Ending what runs for a user who is gone', { rootClusterUri, owner });
    await end();
  }
}

function mayStay({ rootClusterUri, owner }: Belonging, clusters: ClusterMap): boolean {
  // Nobody knows who is logged in where the profile can't be read.
  if (clusters.get(rootClusterUri)?.profileStatusError) return true;
  return owner !== '' && owner === getUser(clusters, rootClusterUri);
}

/** The user who is logged in; empty when there is none. */
export function getUser(clusters: ClusterMap, uri: string): string {
  return clusters.get(uri)?.loggedInUser?.name ?? '';
}
