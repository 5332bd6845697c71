import { useState } from 'react';
import { unique } from '#common/unique';
import { Box } from '#design/Box';
import { ButtonBorder } from '#design/Button';
import { Dialog, DialogContent, DialogFooter, DialogHeader, DialogTitle } from '#design/Dialog';
import { Laptop } from '#design/Icon';
import { Notifications, type ToastItem, ToastNotification } from '#shared/components/Notifications';
import { Example } from '../Example';
import type { Section } from '../section';

const description = [
  'The proxy of access.halden.example answered after 30 seconds that none of its agents knows the server.',
  'It may have left the cluster, or its agent has stopped.',
  'Ask whoever looks after it, or connect to another one.',
].join('\n');

const toasts: ToastItem[] = [
  { id: 'success', severity: 'success', content: 'The file was saved' },
  {
    id: 'info',
    severity: 'info',
    content: { title: 'Shared directory', subtitle: 'halden-ws-4', icon: Laptop, isAutoRemovable: false },
  },
  { id: 'neutral', severity: 'neutral', content: 'You look at the cluster as an auditor' },
  {
    id: 'warn',
    severity: 'warn',
    content: { title: 'Two shortcuts have the same keys', list: ['newTab', 'newTerminalTab'] },
  },
  {
    id: 'error',
    severity: 'error',
    content: {
      title: 'Could not connect to payments-db',
      description,
      action: { content: 'How to connect', href: '#toasts' },
    },
  },
];

export const section: Section = {
  title: 'Toasts',
  group: 'Messages and status',
  Component: () => (
    <>
      <Example title="Kinds" note="A click shows the whole text.">
        {toasts.map((item) => (
          <ToastNotification key={item.id} item={item} isAutoRemovable={false} onRemove={() => {}} />
        ))}
      </Example>
      <Example
        title="In their corner"
        note="Information disappears after five seconds, unless the pointer is over it. Toasts can be used beside every dialog."
      >
        <Corner />
      </Example>
    </>
  ),
};

function Corner() {
  const [items, setItems] = useState<ToastItem[]>([]);
  const [isDialogOpen, setIsDialogOpen] = useState(false);

  function raise(toast: Omit<ToastItem, 'id'>) {
    setItems((latest) => [...latest, { ...toast, id: unique() }]);
  }
  const inform = () =>
    raise({
      severity: 'info',
      content: { title: 'The cluster is up to date', action: { content: 'About toasts', linkTo: '#toasts' } },
    });
  const fail = () =>
    raise({
      severity: 'error',
      content: {
        title: 'Could not sync the cluster',
        description,
        action: { content: 'Retry', onClick: fail },
      },
    });

  return (
    <Box id="toast-corner" position="relative" width="100%" height={280} p={3} bg="levels.sunken">
      <ButtonBorder onClick={inform}>Inform</ButtonBorder> <ButtonBorder onClick={fail}>Fail</ButtonBorder>{' '}
      <ButtonBorder onClick={() => setIsDialogOpen(true)}>Open a dialog</ButtonBorder>
      <Notifications
        items={items}
        onRemoveItem={(removed) => setItems((latest) => latest.filter(({ id }) => id !== removed))}
      />
      <Dialog open={isDialogOpen}>
        <DialogHeader>
          <DialogTitle>A dialog</DialogTitle>
        </DialogHeader>
        <DialogContent>The toasts can still be used.</DialogContent>
        <DialogFooter>
          <ButtonBorder onClick={() => setIsDialogOpen(false)}>Close</ButtonBorder>
        </DialogFooter>
      </Dialog>
    </Box>
  );
}
