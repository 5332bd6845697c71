import { createThemeSystem, VARNEK_THEME } from './createThemeSystem';

/** The style system of the application. */
export const themeSystem = createThemeSystem(VARNEK_THEME.config);
