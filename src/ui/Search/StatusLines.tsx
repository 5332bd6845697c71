import type { ReactNode } from 'react';
import { ButtonBorder } from '#design/Button';
import { Flex } from '#design/Flex';
import { Info, Warning } from '#design/Icon';
import { Text } from '#design/Text';
import { AdvancedSearchToggle } from '#shared/components/AdvancedSearchToggle';
import { useAppContext } from '../hooks/useAppContext';
import type { ResourceSearchError } from '../services/resources/resourceSearchError';
import type { ActionPickerStatus } from './actionPickerStatus';
import { IconAndContent } from './IconAndContent';
import { NonInteractiveItem } from './ResultList';
import { useSearchContext } from './SearchContext';

type GetClusterName = (uri: string) => string;

type StatusLinesProps = { status: ActionPickerStatus; getClusterName: GetClusterName };

/** Says above the results what the user can do, and what is missing. The first line has the switch for queries. */
export function StatusLines({ status, getClusterName }: StatusLinesProps) {
  const { advancedSearchEnabled, toggleAdvancedSearch } = useSearchContext();
  const toggle = <AdvancedSearchToggle isToggled={advancedSearchEnabled} onToggle={toggleAdvancedSearch} />;
  if (advancedSearchEnabled) {
    return (
      <Line toggle={toggle}>
        Enter the query using the predicate language. Inline results are not available in this mode.
      </Line>
    );
  }
  if (status.inputState === 'no-input') {
    const { searchMode } = status;
    const errors = searchMode.kind === 'preview' ? searchMode.nonRetryableResourceSearchErrors : [];
    const hasFilters = searchMode.kind === 'no-search' || !searchMode.hasNoRemainingFilterActions;
    return (
      <>
        <TypeToSearch toggle={toggle} hasFilters={hasFilters} />
        {errors.length > 0 && <SearchErrors errors={errors} getClusterName={getClusterName} />}
      </>
    );
  }

  const { nonRetryableResourceSearchErrors: errors, hasNoResults, clustersWithExpiredCerts } = status;
  const excluded = [...clustersWithExpiredCerts].map(getClusterName).sort();
  if (errors.length > 0) {
    return (
      <>
        <SearchErrors errors={errors} getClusterName={getClusterName} toggle={toggle} />
        {hasNoResults && <NoResults excluded={excluded} />}
      </>
    );
  }
  return hasNoResults ? (
    <NoResults excluded={excluded} toggle={toggle} />
  ) : (
    <TypeToSearch toggle={toggle} hasFilters />
  );
}

function Line({ toggle, children }: { toggle?: ReactNode; children: ReactNode }) {
  return (
    <NonInteractiveItem>
      <Flex justifyContent="space-between" alignItems="flex-start" gap={2}>
        <Text typography="body3" style={{ flex: '1 1 0' }}>
          {children}
        </Text>
        {toggle}
      </Flex>
    </NonInteractiveItem>
  );
}

function TypeToSearch({ toggle, hasFilters }: { toggle: ReactNode; hasFilters: boolean }) {
  return (
    <Line toggle={toggle}>
      Enter space-separated search terms.{hasFilters && ' Select a filter to narrow down the search.'}
    </Line>
  );
}

function NoResults({ excluded, toggle }: { excluded: string[]; toggle?: ReactNode }) {
  return (
    <Line toggle={toggle}>
      <IconAndContent Icon={Info} iconColor="text.slightlyMuted">
        <Text typography="body2">No matching results found.</Text>
        {excluded.length === 1 &&
          `The cluster ${excluded[0]} was excluded from the search because you are not logged in to it.`}
        {excluded.length > 1 &&
          `The following clusters were excluded from the search because you are not logged in to them: ${excluded.join(', ')}.`}
      </IconAndContent>
    </Line>
  );
}

type SearchErrorsProps = {
  errors: ResourceSearchError[];
  getClusterName: GetClusterName;
  toggle?: ReactNode;
};

function SearchErrors({ errors, getClusterName, toggle }: SearchErrorsProps) {
  const { modalsService } = useAppContext();
  const { pauseUserInteraction } = useSearchContext();
  const showDetails = () =>
    void pauseUserInteraction(
      () =>
        new Promise<void>((resolve) => {
          modalsService.openRegularDialog({
            kind: 'resource-search-errors',
            errors,
            whileOpen: { getClusterName },
            onCancel: resolve,
          });
        }),
    );
  return (
    <Line toggle={toggle}>
      <IconAndContent Icon={Warning} iconColor="warning.main">
        <Text typography="body2">Some of the search results are incomplete.</Text>
        <Flex alignItems="center" gap={2}>
          <Text whiteSpace="nowrap" title={describe(errors, getClusterName)}>
            {describe(errors, getClusterName)}
          </Text>
          <ButtonBorder size="small" style={{ flex: 'none' }} onClick={showDetails}>
            Show details
          </ButtonBorder>
        </Flex>
      </IconAndContent>
    </Line>
  );
}

function describe(errors: ResourceSearchError[], getClusterName: GetClusterName): string {
  const [first] = errors;
  if (errors.length === 1 && first) return `${first.messageWithClusterName(getClusterName)}.`;
  const messages = errors.map((error) => error.messageWithClusterName(getClusterName, { capitalize: false }));
  return `Ran into ${errors.length} errors: ${messages.join(', ')}.`;
}
