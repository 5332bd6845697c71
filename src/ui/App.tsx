import { AppInitializer } from './AppInitializer/AppInitializer';
import { CatchError } from './CatchError';
import { DeepLinks } from './DeepLinks';
import { FailedApp } from './FailedApp';
import { AppContextProvider } from './hooks/useAppContext';
import { StyledApp } from './StyledApp';
import type { AppContext } from './services/appContext';
import { ThemeProvider } from './ThemeProvider';

/** The interface's root: what every view needs around it, and the window's layout in it. */
export function App({ ctx }: { ctx: AppContext }) {
  return (
    <CatchError renderFailure={(message) => <FailedApp message={message} />}>
      <StyledApp>
        <AppContextProvider value={ctx}>
          <ThemeProvider>
            <DeepLinks />
            <AppInitializer />
          </ThemeProvider>
        </AppContextProvider>
      </StyledApp>
    </CatchError>
  );
}
