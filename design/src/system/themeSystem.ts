import { createThemeSystem, VARNEK_THEME } from './createThemeSystem';

/** The application's style system, for the build and the gallery. In the application, `SystemProvider` sets up its own. */
export const themeSystem = createThemeSystem(VARNEK_THEME.config);
