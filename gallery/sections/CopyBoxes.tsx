import { useState } from 'react';
import { Box } from '#design/Box';
import { Toggle } from '#design/Toggle';
import { CliCommand, TextSelectCopy, TextSelectCopyMulti } from '#shared/components/CopyBox';
import { Example } from '../Example';
import type { Section } from '../section';

const connect = 'psql "postgres://amara@localhost:61397/orders?sslmode=disable"';

export const section: Section = {
  title: 'Copy boxes',
  group: 'Buttons and inputs',
  Component: () => (
    <>
      <Example
        title="One text"
        note="The button reads “Copied” for a second, and only when the clipboard took the text."
      >
        <TextSelectCopy width="100%" text="qadm lock --access-request 0192ab" />
        <TextSelectCopy width={320} text={connect} />
        <TextSelectCopy width={320} text={connect} allowMultiline />
        <TextSelectCopy bash={false} text="127.0.0.1:61397" />
        <TextSelectCopy bash={false} obfuscate text="halden-42-fj" />
      </Example>
      <Example title="Several texts">
        <TextSelectCopyMulti
          lines={[
            { comment: '# Lists the files of a server', text: 'zeq ssh amara@web-1 ls -l' },
            {
              text: `${connect} --command "select count(*) from orders where created_at > now() - interval '1 day'"`,
            },
          ]}
        />
        <TextSelectCopyMulti
          bash={false}
          maxHeight="100px"
          saveContent={{ save: true, filename: 'proxy.env' }}
          lines={[
            'HTTPS_PROXY=http://127.0.0.1:61397',
            'SSL_CERT_FILE=/home/amara/ca.pem',
            'NO_PROXY=localhost',
          ].map((text) => ({ text }))}
        />
      </Example>
      <Example title="A command to run" note="The spinner appears only after 200 ms.">
        <RunnableCommand />
        <Box width={320}>
          <CliCommand cliCommand={connect} isLoading={false} wrapContent />
        </Box>
      </Example>
    </>
  ),
};

function RunnableCommand() {
  const [isLoading, setIsLoading] = useState(false);
  return (
    <>
      <CliCommand cliCommand={connect} isLoading={isLoading} button={{ onClick: () => setIsLoading(true) }} />
      <Toggle isToggled={isLoading} onToggle={() => setIsLoading(!isLoading)}>
        &nbsp;is loading
      </Toggle>
    </>
  );
}
