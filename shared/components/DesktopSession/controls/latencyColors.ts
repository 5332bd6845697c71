import { theme } from '#design/theme';
import type { LatencyStats } from '#shared/libs/rimo/codec/decodedMessage';

const { sunflower, abbey, caribbean } = theme.colors.dataVisualisation.tertiary;

export type LatencyBand = 'high' | 'medium' | 'low';

export const colorForLatency: Record<LatencyBand, string> = {
  high: sunflower,
  medium: abbey,
  low: caribbean,
};

export function getLatencyBand(milliseconds: number): LatencyBand {
  if (milliseconds >= 400) return 'high';
  return milliseconds >= 150 ? 'medium' : 'low';
}

/** The worse half of the way decides, not the sum. */
export function getTotalLatencyBand({ client, server }: LatencyStats): LatencyBand {
  return getLatencyBand(Math.max(client, server));
}
