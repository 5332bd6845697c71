import { QueryClient } from '@tanstack/react-query';

/** Answers that all views share. What fails is not asked again by itself. */
export const queryClient = new QueryClient({
  defaultOptions: { queries: { refetchOnWindowFocus: false, retry: false } },
});
