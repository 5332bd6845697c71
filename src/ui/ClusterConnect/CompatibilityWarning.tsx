import { useState } from 'react';
import { Warning } from '#design/Alert';
import { ButtonBorder, ButtonText } from '#design/Button';
import { Flex } from '#design/Flex';
import { NewTab } from '#design/Icon';
import type { AuthSettings } from '#gen/varnek/lib/orvane/v1/auth_settings';
import { useUpdateEvent } from '../AppUpdater/useUpdateEvent';
import { buildDownloadUrl } from '../documentation';
import { useAppContext } from '../hooks/useAppContext';
import { getWarning } from '../services/login/versionWarning';

interface CompatibilityWarningProps {
  authSettings: AuthSettings;
  onGoToUpdates(): void;
}

/** Warns of a cluster that this version may not work with, until the user wants to hear no more of it. */
export function CompatibilityWarning({ authSettings, onGoToUpdates }: CompatibilityWarningProps) {
  const { configService, mainProcessClient } = useAppContext();
  const [isSkipped, setIsSkipped] = useState(() => configService.get('skipVersionCheck').value);
  const warning = getWarning(authSettings);
  const { autoUpdatesStatus } = useUpdateEvent();
  const isAnyClusterUpdating = autoUpdatesStatus?.options.clusters.some(
    ({ toolsAutoUpdate }) => toolsAutoUpdate,
  );
  if (isSkipped || !warning) return null;
  return (
    <Warning
      alignItems="flex-start"
      details={
        <>
          {warning}
          <Flex justifyContent="space-between" flexWrap="wrap" gap={2} mt={2}>
            {isAnyClusterUpdating ? (
              <ButtonBorder size="small" onClick={onGoToUpdates}>
                Go to Auto Updates
              </ButtonBorder>
            ) : (
              <ButtonBorder
                size="small"
                as="a"
                href={buildDownloadUrl(mainProcessClient.getRuntimeSettings().platform)}
                target="_blank"
                rel="noreferrer"
                gap={2}
              >
                Download in Browser
                <NewTab size="small" />
              </ButtonBorder>
            )}
            <ButtonText
              size="small"
              onClick={() => {
                configService.set('skipVersionCheck', true);
                setIsSkipped(true);
              }}
            >
              Do Not Show Again
            </ButtonText>
          </Flex>
        </>
      }
    >
      Detected potentially incompatible version
    </Warning>
  );
}
