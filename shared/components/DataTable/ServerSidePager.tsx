import { Flex } from '#design/Flex';
import { PageButtons } from './PageButtons';

interface ServerSidePagerProps {
  nextPage?: () => void;
  prevPage?: () => void;
  isLoading: boolean;
}

/** Turns the pages of a table that holds only the current one, by having the caller load another. */
export function ServerSidePager({ nextPage, prevPage, isLoading }: ServerSidePagerProps) {
  return (
    <Flex justifyContent="flex-end" flex="none" ml="auto">
      <PageButtons onPrevious={isLoading ? undefined : prevPage} onNext={isLoading ? undefined : nextPage} />
    </Flex>
  );
}
