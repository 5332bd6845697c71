import { useCallback, useState } from 'react';
import { type RootClusterUri, routing } from '#common/uri/routing';
import { Danger } from '#design/Alert';
import { Box } from '#design/Box';
import { ButtonPrimary, ButtonSecondary } from '#design/Button';
import { DialogHeader, DialogTitle } from '#design/Dialog';
import { Flex } from '#design/Flex';
import { FieldInput } from '#shared/components/Field';
import { requiredField, ValidatedForm } from '#shared/components/Validation';
import { useAsync } from '#shared/hooks/useAsync';
import { useAppContext } from '../hooks/useAppContext';
import { parseClusterProxyWebAddr } from '../services/login/parseClusterProxyWebAddr';

interface ClusterAddProps {
  address?: string;
  onSuccess(clusterUri: RootClusterUri): void;
  onCancel(): void;
}

export function ClusterAdd({ address: initialAddress = '', onSuccess, onCancel }: ClusterAddProps) {
  const { clustersService } = useAppContext();
  const [address, setAddress] = useState(initialAddress);
  const [attempt, addCluster] = useAsync(
    useCallback(
      async (typed: string) => await clustersService.addCluster(parseClusterProxyWebAddr(typed)),
      [clustersService],
    ),
  );
  const isAdding = attempt.status === 'processing';

  async function submit() {
    const [cluster] = await addCluster(address);
    if (cluster) onSuccess(routing.ensureRootClusterUri(cluster.uri));
  }

  return (
    <Box px={5}>
      <ValidatedForm onSubmit={submit}>
        <DialogHeader>
          <DialogTitle>Enter cluster address</DialogTitle>
        </DialogHeader>
        {attempt.status === 'error' && (
          <Danger details={attempt.statusText}>Could not add the cluster</Danger>
        )}
        <FieldInput
          label="Cluster address"
          placeholder="varnek.example.com"
          rule={requiredField('Cluster address is required')}
          autoFocus
          spellCheck={false}
          value={address}
          onChange={(event) => setAddress(event.target.value)}
          mb={4}
        />
        <Flex gap={3}>
          <ButtonPrimary type="submit" disabled={isAdding}>
            Next
          </ButtonPrimary>
          <ButtonSecondary onClick={onCancel} disabled={isAdding}>
            Cancel
          </ButtonSecondary>
        </Flex>
      </ValidatedForm>
    </Box>
  );
}
