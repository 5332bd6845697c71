import { createRoot } from 'react-dom/client';

createRoot(document.getElementById('root') ?? document.body).render(
  <>
    <button type="button">Connect</button>
    <dialog open>
      <h2>Forget this cluster?</h2>
      <button type="button">Forget</button>
    </dialog>
  </>,
);
