import { ButtonSecondary } from '#design/Button';
import { Stack } from '#design/Stack';
import type { CheckReport } from '#gen/varnek/lib/dore/diag/v1/report';
import type { SSHConfigurationReport } from '#gen/varnek/lib/dore/diag/v1/ssh_configuration_report';
import { useAppContext } from '../hooks/useAppContext';
import { reportOneOfIsSSHConfigurationReport } from './findings';
import { Disclosure, Finding, NamesTable, SuccessGlyph, WarningGlyph } from './reportParts';

export function CheckReportSSHConfiguration({ checkReport }: { checkReport: CheckReport }) {
  if (!reportOneOfIsSSHConfigurationReport(checkReport.report)) return null;
  const report = checkReport.report.sshConfigurationReport;
  return report.userOpensshConfigIncludesDoreSshConfig ? (
    <Configured report={report} />
  ) : (
    <NotConfigured report={report} />
  );
}

function Configured({ report }: { report: SSHConfigurationReport }) {
  const files = [
    { description: 'User OpenSSH config file', path: report.userOpensshConfigPath },
    { description: 'DOre SSH config file', path: report.doreSshConfigPath },
  ];
  return (
    <div>
      <Finding>
        <SuccessGlyph /> DOre SSH is configured correctly.
      </Finding>
      <Finding>
        The user's default SSH configuration file correctly includes DOre's generated configuration file.
      </Finding>
      <NamesTable
        data={files}
        columns={[
          { key: 'description', headerText: 'File description' },
          { key: 'path', headerText: 'Path' },
        ]}
      />
    </div>
  );
}

function NotConfigured({ report }: { report: SSHConfigurationReport }) {
  const { doreService } = useAppContext();
  const { userOpensshConfigPath, userOpensshConfigContents, doreSshConfigPath } = report;
  return (
    <Stack gap={3} alignItems="stretch">
      <div>
        <Finding>
          <WarningGlyph /> DOre SSH is not configured.
        </Finding>
        <Finding>
          The user's default SSH configuration file does not include DOre's generated SSH configuration file.
          SSH clients will not be able to make connections to DOre SSH addresses by default.
        </Finding>
      </div>
      <ButtonSecondary
        alignSelf="flex-start"
        onClick={() => doreService.openSSHConfigurationModal({ doreSSHConfigPath: doreSshConfigPath })}
      >
        Resolve
      </ButtonSecondary>
      {report.userOpensshConfigExists && (
        <Disclosure
          summary={
            <>
              Current contents of <code>{userOpensshConfigPath}</code>
            </>
          }
        >
          {userOpensshConfigContents}
        </Disclosure>
      )}
    </Stack>
  );
}
