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

/** By the URI of their cluster: those who have gone since all was in order last. */
export type FormerUsers = ReadonlyMap<string, string>;

/**
 * Finds belongings of one kind. Where nothing tells their owner, only those of former users count. One about which
 * nothing can be learned leaves the others to be found.
 */
export type FindBelongings = (formerUsers: FormerUsers) => Promise<(Belonging | Promise<Belonging>)[]>;

/**
 * Ends what belongs to nobody who is logged in. A log-out may come in a terminal, while there is no page that could hear
 * of it, or while the application doesn't run: so what counts is who is logged in, and not who has logged out.
 */
export class LoginGuard {
  private readonly logger = new Logger('LoginGuard');
  private readonly turns = new Turns();
  private clusters: ClusterMap | undefined;
  /**
   * By kind, as they were when everybody else's belongings had ended. What fails of one kind must not make former users
   * seem to have left those of another, which may be somebody else's by now.
   */
  private readonly lastClusters = new Map<FindBelongings, ClusterMap>();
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
        const findings = await find(findFormerUsers(this.lastClusters.get(find), clusters));
        await settleAll(
          findings.map(async (finding) => {
            const belonging = await finding;
            if (!mayStay(belonging, clusters)) await this.end(belonging);
          }),
        );
        this.lastClusters.set(find, clusters);
      }),
    );
  }

  private async end({ rootClusterUri, owner, end }: Belonging): Promise<void> {
    this.logger.info('Ending what runs for a user who is gone', { rootClusterUri, owner });
    await end();
  }
}

function findFormerUsers(lastClusters: ClusterMap = new Map(), clusters: ClusterMap): FormerUsers {
  const lastUsers = [...lastClusters.keys()].map((uri) => [uri, getUser(lastClusters, uri)] as const);
  return new Map(lastUsers.filter(([uri, user]) => user && user !== getUser(clusters, uri)));
}

function mayStay({ rootClusterUri, owner }: Belonging, clusters: ClusterMap): boolean {
  // Nobody knows who is logged in where the profile can't be read.
  if (clusters.get(rootClusterUri)?.profileStatusError) return true;
  return owner !== '' && owner === getUser(clusters, rootClusterUri);
}

function getUser(clusters: ClusterMap, uri: string): string {
  return clusters.get(uri)?.loggedInUser?.name ?? '';
}
