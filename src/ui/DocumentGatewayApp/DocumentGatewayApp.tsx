import type { AppUri } from '#common/uri/routing';
import { PortFieldInput } from '../DocumentGateway/ConfigFieldInput';
import { FormFields, multiPortSchema, singlePortSchema } from '../DocumentGateway/gatewayForm';
import { OfflineGateway } from '../DocumentGateway/OfflineGateway';
import { useGateway } from '../DocumentGateway/useGateway';
import { Document } from '../frames/tab/Document';
import type { DocumentViewProps } from '../frames/tab/DocumentViewProps';
import { AppGateway } from './AppGateway';

type DocumentGatewayAppProps = DocumentViewProps<'doc.gateway'> & { appUri: AppUri };

/** The tab of a local proxy to an application. */
export function DocumentGatewayApp({ doc, visible, appUri }: DocumentGatewayAppProps) {
  const { gateway, defaultPort, connectAttempt, reconnect, ...operations } = useGateway(doc);
  const { targetName, targetSubresourceName, llmFormat, llmProvider } = doc;

  return (
    <Document visible={visible}>
      {gateway ? (
        <AppGateway
          gateway={gateway}
          appUri={appUri}
          llmFormat={llmFormat}
          llmProvider={llmProvider}
          disconnect={operations.disconnect}
          disconnectAttempt={operations.disconnectAttempt}
          changeLocalPort={operations.changePort}
          changeLocalPortAttempt={operations.changePortAttempt}
          changeTargetPort={operations.changeTargetSubresourceName}
          changeTargetPortAttempt={operations.changeTargetSubresourceNameAttempt}
        />
      ) : (
        <OfflineGateway
          connectAttempt={connectAttempt}
          reconnect={reconnect}
          targetName={targetName}
          gatewayKind="app"
          formSchema={targetSubresourceName ? multiPortSchema : singlePortSchema}
          renderFormControls={(isProcessing) => (
            <>
              <PortFieldInput
                name={FormFields.LocalPort}
                label="Local Port (optional)"
                defaultValue={defaultPort}
                readonly={isProcessing}
              />
              {targetSubresourceName && (
                <PortFieldInput
                  name={FormFields.TargetSubresourceName}
                  label="Target Port"
                  defaultValue={targetSubresourceName}
                  readonly={isProcessing}
                  required
                />
              )}
            </>
          )}
        />
      )}
    </Document>
  );
}
