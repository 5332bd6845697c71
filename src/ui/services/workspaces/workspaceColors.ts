import { Logger } from '#common/logger';

/** The colours, in the order in which new workspaces get them. */
export const workspaceColors = ['purple', 'green', 'yellow', 'red', 'cyan', 'pink', 'blue'] as const;

export type WorkspaceColor = (typeof workspaceColors)[number];

type Workspaces = ReadonlyMap<string, { color: WorkspaceColor }>;

const logger = new Logger('WorkspacesService');

/** The first colour that no workspace has yet. */
export function getNextWorkspaceColor(workspaces: Workspaces): WorkspaceColor {
  const used = new Set([...workspaces.values()].map(({ color }) => color));
  return workspaceColors.find((color) => !used.has(color)) ?? workspaceColors[0];
}

/** Keeps a stored colour, also when another workspace has it. */
export function parseWorkspaceColor(stored: unknown, workspaces: Workspaces): WorkspaceColor {
  const color = workspaceColors.find((known) => known === stored);
  if (color) return color;
  if (stored !== undefined) logger.error('Failed to read workspace color preference', stored);
  return getNextWorkspaceColor(workspaces);
}
