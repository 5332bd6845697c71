import { createRoot } from 'react-dom/client';
import { ButtonPrimary, ButtonWarning } from '#design/Button';
import { DialogConfirmation, DialogFooter, DialogHeader, DialogTitle } from '#design/Dialog';
import { lightTheme, resolveTheme } from '#design/theme';
import { StaticThemeProvider } from '#design/theme/StaticThemeProvider';

createRoot(document.getElementById('root') ?? document.body).render(
  <StaticThemeProvider theme={resolveTheme(lightTheme)}>
    <ButtonPrimary>Connect</ButtonPrimary>
    <DialogConfirmation open>
      <DialogHeader>
        <DialogTitle>Forget this cluster?</DialogTitle>
      </DialogHeader>
      <DialogFooter>
        <ButtonWarning>Forget</ButtonWarning>
      </DialogFooter>
    </DialogConfirmation>
  </StaticThemeProvider>,
);
