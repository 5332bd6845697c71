import { createRoot } from 'react-dom/client';
import { Box } from '#design/Box';
import { darkTheme, resolveTheme } from '#design/theme';
import { StaticThemeProvider } from '#design/theme/StaticThemeProvider';
import type { SharedResource } from '#shared/components/UnifiedResources';
import { useUnifiedResourcesFetch } from '#shared/hooks/useKeyBasedPagination';
import type { FetchPage } from '#shared/libs/keyBasedPagination';
import { SampleResourceList } from '../SampleResourceList';
import { makeSampleResources } from '../sampleResources';

const resources = makeSampleResources(5000);

let sendPage = () => {};

/** The first page has the size that was asked for, the second holds all the rest. Both wait for `answer`. */
const fetchPage: FetchPage<SharedResource> = async ({ limit, startKey }) => {
  await new Promise<void>((resolve) => {
    sendPage = resolve;
  });
  return startKey === ''
    ? { startKey: `${limit}`, agents: resources.slice(0, limit) }
    : { startKey: '', agents: resources.slice(Number(startKey)) };
};

function Page() {
  const { resources, attempt, fetch } = useUnifiedResourcesFetch(fetchPage);
  return (
    <Box id="scroller" height="100vh" overflow="auto">
      <SampleResourceList resources={resources} resourcesFetchAttempt={attempt} fetchResources={fetch} />
    </Box>
  );
}

/** Lets the page arrive that the list has asked for, and gives the milliseconds until it is on screen. */
async function answer(): Promise<number> {
  const start = performance.now();
  sendPage();
  await nextPaint();
  return performance.now() - start;
}

function nextPaint() {
  return new Promise<void>((resolve) => requestAnimationFrame(() => setTimeout(resolve)));
}

const root = document.getElementById('root');
if (!root) throw new Error('The page has no element with the id "root".');
createRoot(root).render(
  <StaticThemeProvider theme={resolveTheme(darkTheme)}>
    <Page />
  </StaticThemeProvider>,
);
Object.assign(window, { answer, nextPaint });
