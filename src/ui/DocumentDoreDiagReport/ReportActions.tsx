import { type ReactNode, useRef } from 'react';
import { getErrorMessage } from '#common/error';
import { ButtonIcon } from '#design/Button';
import { copyToClipboard } from '#design/copyToClipboard';
import { Flex } from '#design/Flex';
import { Copy, Download, Refresh } from '#design/Icon';
import { HoverTooltip } from '#design/Tooltip';
import type { Report } from '#gen/varnek/lib/dore/diag/v1/report';
import { useAppContext } from '../hooks/useAppContext';
import { getReportFilename, reportToText } from './reportText';

interface ReportActionsProps {
  report: Report;
  /** Why the diagnostics can't run again now; empty when they can. */
  disabledReason: string;
  onRerun(): void;
}

export function ReportActions({ report, disabledReason, onRerun }: ReportActionsProps) {
  const { mainProcessClient, notificationsService } = useAppContext();
  const copyToast = useRef('');
  const saveToast = useRef('');

  async function copy() {
    notificationsService.removeNotification(copyToast.current);
    if (!(await copyToClipboard(reportToText(report)))) return;
    copyToast.current = notificationsService.notifyInfo('Copied the report to the clipboard.');
  }

  async function save() {
    notificationsService.removeNotification(saveToast.current);
    try {
      const { canceled } = await mainProcessClient.saveTextToFile({
        text: reportToText(report),
        defaultBasename: getReportFilename(report),
      });
      if (canceled) return;
      saveToast.current = notificationsService.notifyInfo('Saved the report to a file.');
    } catch (error) {
      saveToast.current = notificationsService.notifyError({
        title: 'Could not save the report to a file.',
        description: getErrorMessage(error),
      });
    }
  }

  return (
    <Flex gap={2}>
      <Action
        name={disabledReason || 'Run Diagnostics Again'}
        disabled={disabledReason !== ''}
        onClick={onRerun}
      >
        <Refresh size="medium" />
      </Action>
      <Action name="Copy Report to Clipboard" onClick={() => void copy()}>
        <Copy size="medium" />
      </Action>
      <Action name="Save Report to File" aria-haspopup="dialog" onClick={() => void save()}>
        <Download size="medium" />
      </Action>
    </Flex>
  );
}

interface ActionProps {
  name: string;
  disabled?: boolean;
  'aria-haspopup'?: 'dialog';
  onClick(): void;
  children: ReactNode;
}

function Action({ name, ...button }: ActionProps) {
  return (
    <HoverTooltip tipContent={name}>
      <ButtonIcon aria-label={name} {...button} />
    </HoverTooltip>
  );
}
