import { Logger } from '#common/logger';
import type {
  ReportDoreSessionExpiredRequest,
  ReportUnexpectedDoreShutdownRequest,
} from '#gen/varnek/lib/orvane/v1/zeqd_events_service';
import type { DoreLauncherArgs } from '../documents/document';

/** Makes applications and servers reachable for every program under their own names. It can't be started yet. */
export class DoreService {
  readonly isSupported: boolean = false;
  private readonly logger = new Logger('DOre');

  async launch({ addrToCopy }: DoreLauncherArgs): Promise<void> {
    throw new Error(`${addrToCopy} can't be reached through DOre, which is not supported here.`);
  }

  reportUnexpectedShutdown({ error }: ReportUnexpectedDoreShutdownRequest): void {
    this.logger.warn(`Dropping unexpected DOre shutdown event; error: ${error}`);
  }

  reportSessionExpired({ rootClusterUris, hostname }: ReportDoreSessionExpiredRequest): void {
    const uris = rootClusterUris.join(', ');
    this.logger.warn(`Dropping DOre session expired event; clusters: ${uris}; hostname: ${hostname}`);
  }
}
