import { useState } from 'react';
import { ButtonSecondary } from '#design/Button';
import { useAppContext } from '../../hooks/useAppContext';

/** Starts the download of an update, unless that happens by itself. It goes with the first sign of the download. */
export function DownloadButton({ isStarting }: { isStarting: boolean }) {
  const { mainProcessClient } = useAppContext();
  const [isPressed, setIsPressed] = useState(false);
  return isStarting || isPressed ? (
    <ButtonSecondary block disabled>
      Starting Download…
    </ButtonSecondary>
  ) : (
    <ButtonSecondary
      block
      onClick={() => {
        setIsPressed(true);
        void mainProcessClient.downloadAppUpdate();
      }}
    >
      Download
    </ButtonSecondary>
  );
}
