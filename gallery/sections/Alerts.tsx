import { Alert, type AlertKind, Danger } from '#design/Alert';
import { Clock } from '#design/Icon';
import { Link } from '#design/Link';
import { Example } from '../Example';
import type { Section } from '../section';

const kinds: AlertKind[] = ['danger', 'warning', 'info', 'success', 'neutral', 'cta'];

const retry = { content: 'Retry', onClick: () => {} };
const docs = { content: 'Documentation', href: 'https://varnek.example/docs' };

export const section: Section = {
  title: 'Alerts',
  group: 'Messages and status',
  Component: () => (
    <>
      <Example title="Kinds">
        {kinds.map((kind) => (
          <Alert
            key={kind}
            kind={kind}
            width="100%"
            mb={0}
            details={`Details of an alert of the kind "${kind}".`}
            primaryAction={retry}
            secondaryAction={docs}
          >
            Could not list the servers of north.example
          </Alert>
        ))}
      </Example>
      <Example title="Parts">
        <Danger width="100%" mb={0}>
          {'A title alone keeps its line breaks:\nconnection refused'}
        </Danger>
        <Alert kind="info" width="100%" mb={0} icon={Clock} dismissible>
          A glyph of its own, a button that closes it and <Link href="#alerts">a link</Link>
        </Alert>
        <Alert
          kind="warning"
          width={400}
          mb={0}
          wrapContents
          details="Where there is little room, the buttons are below the text."
          primaryAction={retry}
          secondaryAction={docs}
        >
          Your session ends in five minutes
        </Alert>
      </Example>
    </>
  ),
};
