import { Danger } from '#design/Alert';
import { ButtonBorder } from '#design/Button';
import { getErrorTitle } from '../../services/appUpdates/updateError';
import { findAutoUpdatesIssuesRequiringAttention } from '../../services/appUpdates/updateIssue';
import { useUpdateEvent } from '../useUpdateEvent';
import { UpdateCard } from './UpdateCard';

/** The application's update in short, for the login form. Without anything to do or to know it is not there. */
export function WidgetView({ onMore }: { onMore(): void }) {
  const event = useUpdateEvent();
  const { autoUpdatesStatus } = event;
  const issue = autoUpdatesStatus && findAutoUpdatesIssuesRequiringAttention(autoUpdatesStatus);
  if (issue) {
    return <Problem title="App updates are disabled" text={issue} action="Resolve" onAction={onMore} />;
  }
  if (event.kind === 'checking-for-update' || event.kind === 'update-not-available') return null;
  if (event.update) return <UpdateCard event={event} update={event.update} onMore={onMore} />;
  if (event.kind !== 'error') return null;
  return (
    <Problem title={getErrorTitle(event.error)} text={event.error.message} action="More" onAction={onMore} />
  );
}

interface ProblemProps {
  title: string;
  text: string;
  action: string;
  onAction(): void;
}

function Problem({ title, text, action, onAction }: ProblemProps) {
  return (
    <Danger
      alignItems="flex-start"
      details={
        <>
          {text}
          <ButtonBorder size="small" mt={2} style={{ display: 'block' }} onClick={onAction}>
            {action}
          </ButtonBorder>
        </>
      }
    >
      {title}
    </Danger>
  );
}
