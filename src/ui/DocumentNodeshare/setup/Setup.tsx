import { useState } from 'react';
import { H1 } from '#design/Text';
import type { DocumentOfKind } from '../../services/documents/document';
import { AgentSetup } from './AgentSetup';
import { Information } from './Information';

/** Says what sharing this computer means, and begins with it when the user agrees. */
export function Setup({ doc }: { doc: DocumentOfKind<'doc.nodeshare'> }) {
  const [stage, setStage] = useState<'information' | 'agent-setup'>('information');
  return (
    <>
      <H1>Nodeshare</H1>
      {stage === 'information' ? (
        <Information doc={doc} onSetUpAgentClick={() => setStage('agent-setup')} />
      ) : (
        <AgentSetup />
      )}
    </>
  );
}
