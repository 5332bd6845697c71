import { StrictMode } from 'react';
import { createRoot } from 'react-dom/client';
import { Logger } from '#common/logger';
import { keepFocus } from '#design/keepFocus';
import { Gallery } from './Gallery';

Logger.init({ createLogger: () => console });
keepFocus();

const root = document.getElementById('root');
if (!root) throw new Error('The page has no element with the id "root".');
createRoot(root).render(
  <StrictMode>
    <Gallery />
  </StrictMode>,
);
