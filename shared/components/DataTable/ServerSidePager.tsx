import { Flex } from '#design/Flex';
import { PageButtons } from './PageButtons';

interface ServerSidePagerProps {
  nextPage?: () => void;
  prevPage?: () => void;
  isLoading: boolean;
}

/** Asks for the neighbouring pages of rows that the table doesn't hold. */
export function ServerSidePager({ nextPage, prevPage, isLoading }: ServerSidePagerProps) {
  return (
    <Flex justifyContent="flex-end" flex="none" ml="auto">
      <PageButtons onPrevious={isLoading ? undefined : prevPage} onNext={isLoading ? undefined : nextPage} />
    </Flex>
  );
}
