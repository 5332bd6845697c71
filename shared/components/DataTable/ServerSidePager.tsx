import { Flex } from '#design/Flex';
import { PageButtons } from './PageButtons';

interface ServerSidePagerProps {
  nextPage?: () => void;
  prevPage?: () => void;
  isLoading: boolean;
}

/** The page buttons of a table that holds a single page: the caller loads the next or the previous one. */
export function ServerSidePager({ nextPage, prevPage, isLoading }: ServerSidePagerProps) {
  return (
    <Flex justifyContent="flex-end" flex="none" ml="auto">
      <PageButtons onPrevious={isLoading ? undefined : prevPage} onNext={isLoading ? undefined : nextPage} />
    </Flex>
  );
}
