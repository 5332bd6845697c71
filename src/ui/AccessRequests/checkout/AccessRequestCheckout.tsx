import { lazy, Suspense, useState } from 'react';
import { CheckoutBar } from './CheckoutBar';
import { useCheckout } from './useCheckout';

const CheckoutPanel = lazy(() => import('./CheckoutPanel'));

/** The way from the cart of the active workspace to an access request: a bar, and a panel that slides in over all. */
export function AccessRequestCheckout() {
  const isOpen = useCheckout('isOpen');
  const [isPanelThere, setIsPanelThere] = useState(isOpen);
  if (isOpen && !isPanelThere) setIsPanelThere(true);
  return (
    <>
      <CheckoutBar />
      {isPanelThere && (
        <Suspense>
          <CheckoutPanel isOpen={isOpen} onClosed={() => setIsPanelThere(false)} />
        </Suspense>
      )}
    </>
  );
}
