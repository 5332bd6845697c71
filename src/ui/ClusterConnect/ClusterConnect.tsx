import { useState } from 'react';
import type { RootClusterUri } from '#common/uri/routing';
import { Dialog } from '#design/Dialog';
import type { DialogViewProps } from '../frames/dialog/DialogViewProps';
import { useAppContext } from '../hooks/useAppContext';
import { ClusterAdd } from './ClusterAdd';
import { ClusterLogin } from './ClusterLogin';

/** Adds a cluster, when none is named, and logs in to it. */
export default function ClusterConnect({ dialog, onClose, hidden }: DialogViewProps<'cluster-connect'>) {
  const { prefill, reason, onSuccess, onCancel = onClose } = dialog;
  const { clustersService } = useAppContext();
  const [clusterUri, setClusterUri] = useState(dialog.clusterUri);

  function proceed(addedClusterUri: RootClusterUri) {
    // The daemon may still hold a valid login from before.
    if (clustersService.findCluster(addedClusterUri)?.connected) onSuccess(addedClusterUri);
    else setClusterUri(addedClusterUri);
  }

  return (
    <Dialog
      open={!hidden}
      onClose={() => onCancel()}
      disableEscapeKeyDown={false}
      keepInDOMAfterClose
      trapFocus
      // The steps slide across the whole width.
      dialogCss={{ width: '100%', maxWidth: 480, paddingBlock: 24, paddingInline: 0 }}
    >
      {clusterUri ? (
        <ClusterLogin
          clusterUri={clusterUri}
          prefill={prefill}
          reason={reason}
          onSuccess={() => onSuccess(clusterUri)}
          onCancel={onCancel}
        />
      ) : (
        <ClusterAdd address={prefill?.clusterAddress} onSuccess={proceed} onCancel={onCancel} />
      )}
    </Dialog>
  );
}
