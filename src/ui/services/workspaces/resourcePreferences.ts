import * as z from 'zod';
import { Logger } from '#common/logger';
import {
  AvailableResourceMode,
  DefaultTab,
  LabelsViewMode,
  type UnifiedResourcePreferences,
  ViewMode,
} from '#gen/varnek/userpreferences/v1/unified_resource_preferences';

const logger = new Logger('WorkspacesService');

const unifiedResourcePreferencesSchema = z
  .object({
    defaultTab: z.enum(DefaultTab).default(DefaultTab.ALL),
    viewMode: z.enum(ViewMode).default(ViewMode.CARD),
    labelsViewMode: z.enum(LabelsViewMode).default(LabelsViewMode.COLLAPSED),
    availableResourceMode: z.enum(AvailableResourceMode).default(AvailableResourceMode.NONE),
  })
  .prefault({});

export function getDefaultUnifiedResourcePreferences(): UnifiedResourcePreferences {
  return unifiedResourcePreferencesSchema.parse(undefined);
}

/** Completes stored preferences; nothing when they can't be read. */
export function parseUnifiedResourcePreferences(stored: unknown): UnifiedResourcePreferences | undefined {
  const { data, error } = unifiedResourcePreferencesSchema.safeParse(stored);
  if (error) logger.error('Failed to parse unified resource preferences', error);
  return data;
}
