import { Danger, Warning } from '#design/Alert';
import { styledWith } from '#design/styleProps';
import { theme } from '#design/theme';
import type { Attempt } from '#shared/libs/attempt';
import type { FetchAttempt } from '#shared/libs/keyBasedPagination';

/** Stays in sight, above cards that have popped out. */
const Strip = styledWith('div')({
  position: 'sticky',
  top: 0,
  zIndex: 2,
  background: theme.colors.levels.sunken,
  '&:empty': { display: 'none' },
});

interface ResourceAlertsProps {
  hasResources: boolean;
  fetchAttempt: FetchAttempt;
  retryAll(): void;
  pinsReadAttempt: Attempt<unknown>;
  readPins(): void;
  pinsUpdateAttempt: Attempt<unknown>;
  preferencesAttempt: Attempt<unknown>;
  retryPreferences(): void;
}

/** Shows what has failed, and lets the user retry. Without any resources, the list itself says why there are none. */
export function ResourceAlerts({
  hasResources,
  fetchAttempt,
  retryAll,
  pinsReadAttempt,
  readPins,
  pinsUpdateAttempt,
  preferencesAttempt,
  retryPreferences,
}: ResourceAlertsProps) {
  const isListShown = hasResources || fetchAttempt.status === 'success';
  return (
    <Strip>
      {fetchAttempt.status === 'failed' && hasResources && (
        <Danger details={fetchAttempt.statusText} primaryAction={{ content: 'Retry', onClick: retryAll }}>
          Could not fetch resources
        </Danger>
      )}
      {pinsReadAttempt.status === 'error' && isListShown && (
        <Warning details={pinsReadAttempt.statusText} primaryAction={{ content: 'Retry', onClick: readPins }}>
          Could not load pinned resources. Pinning is unavailable.
        </Warning>
      )}
      {pinsUpdateAttempt.status === 'error' && (
        <Danger details={pinsUpdateAttempt.statusText}>Could not update pinned resources</Danger>
      )}
      {preferencesAttempt.status === 'error' && isListShown && (
        <Warning
          details={preferencesAttempt.statusText}
          primaryAction={{ content: 'Retry', onClick: retryPreferences }}
        >
          Could not load view preferences. Using default view settings.
        </Warning>
      )}
    </Strip>
  );
}
