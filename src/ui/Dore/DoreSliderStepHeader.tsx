import { ButtonIcon } from '#design/Button';
import { ArrowBack, ListMagnifyingGlass, Question } from '#design/Icon';
import { ListItem } from '#shared/components/ListItem';
import { DORE_DOCUMENTATION_URL } from '../documentation';
import { useAppContext } from '../hooks/useAppContext';
import { useDoreState } from '../hooks/useDoreState';
import { useStoreSelector } from '../hooks/useStoreSelector';
import { getActiveRootClusterUri } from '../services/workspaces/activeWorkspace';
import { DoreRowContent, doreRowStyle } from './DoreRow';
import { DoreToggle } from './DoreToggle';

interface DoreSliderStepHeaderProps {
  /** Returns to the list of connections. */
  goBack(): void;
  runDiagnosticsFromDorePanel(): void;
}

export function DoreSliderStepHeader({ goBack, runDiagnosticsFromDorePanel }: DoreSliderStepHeaderProps) {
  const { doreService } = useAppContext();
  const { diagnosticsAttempt } = useDoreState();
  const disabledReason = doreService.getDisabledDiagnosticsReason(diagnosticsAttempt);
  const title = 'Go back to Connections';
  return (
    <ListItem
      as="div"
      role="button"
      aria-label={title}
      isActive={false}
      title={title}
      onClick={goBack}
      style={doreRowStyle}
    >
      <DoreRowContent start={<ArrowBack size="small" />}>
        <InformationButton />
        <ButtonIcon
          size={0}
          title={disabledReason || 'Run diagnostics'}
          disabled={disabledReason !== ''}
          onClick={runDiagnosticsFromDorePanel}
        >
          <ListMagnifyingGlass size={18} />
        </ButtonIcon>
        <DoreToggle />
      </DoreRowContent>
    </ListItem>
  );
}

function InformationButton() {
  const { workspacesService, connectionsPopover } = useAppContext();
  const rootClusterUri = useStoreSelector('workspacesService', getActiveRootClusterUri);
  if (!rootClusterUri) {
    return (
      <ButtonIcon
        as="a"
        size={0}
        title="Open DOre documentation"
        href={DORE_DOCUMENTATION_URL}
        target="_blank"
        rel="noreferrer"
      >
        <Question size={18} />
      </ButtonIcon>
    );
  }
  function openInformation() {
    if (!rootClusterUri) return;
    workspacesService.getWorkspaceDocumentService(rootClusterUri).openDoreInfoDocument({ rootClusterUri });
    connectionsPopover.close();
  }
  return (
    <ButtonIcon size={0} title="Open information about DOre" onClick={openInformation}>
      <Question size={18} />
    </ButtonIcon>
  );
}
