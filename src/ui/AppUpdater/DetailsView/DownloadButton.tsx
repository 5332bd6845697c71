import { useState } from 'react';
import { ButtonSecondary } from '#design/Button';

/** Starts a download, unless that happens automatically. The first progress event removes the button. */
export function DownloadButton({ isStarting, onDownload }: { isStarting: boolean; onDownload(): void }) {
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
        onDownload();
      }}
    >
      Download
    </ButtonSecondary>
  );
}
