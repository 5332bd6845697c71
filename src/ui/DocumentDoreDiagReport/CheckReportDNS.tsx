import {
  type DNSReport,
  DNSZoneStatus,
  type DOreDNSReachability,
  type RecordResult,
} from '#gen/varnek/lib/dore/diag/v1/dns_report';
import type { CheckReport } from '#gen/varnek/lib/dore/diag/v1/report';
import { Cell } from '#shared/components/DataTable';
import {
  DNS_SILENT,
  describeAnswers,
  getProblemZones,
  getRecord,
  isDnsSilent,
  reportOneOfIsDNSReport,
} from './findings';
import { ErrorBlock, Finding, NamesTable, SuccessGlyph, WarningGlyph } from './reportParts';

export function CheckReportDNS({ checkReport }: { checkReport: CheckReport }) {
  if (!reportOneOfIsDNSReport(checkReport.report)) return null;
  const report = checkReport.report.dnsReport;
  return (
    <div>
      <ReachabilityRow family="IPv4" reachability={report.ipv4Reachability} />
      <ReachabilityRow family="IPv6" reachability={report.ipv6Reachability} />
      {isDnsSilent(report) && <Finding>{DNS_SILENT}</Finding>}
      <ProblemZones report={report} />
    </div>
  );
}

interface ReachabilityRowProps {
  family: 'IPv4' | 'IPv6';
  reachability: DOreDNSReachability | undefined;
}

function ReachabilityRow({ family, reachability }: ReachabilityRowProps) {
  if (!reachability) return null;
  const address = <code>{reachability.address}</code>;
  if (reachability.reachable) {
    return (
      <Finding>
        <SuccessGlyph /> DOre {family} DNS reachable on {address} (responds to {describeAnswers(reachability)}
        )
      </Finding>
    );
  }
  return (
    <>
      <Finding>
        <WarningGlyph /> DOre {family} DNS unreachable on {address}. The error:
      </Finding>
      <ErrorBlock>{reachability.error}</ErrorBlock>
    </>
  );
}

function ProblemZones({ report }: { report: DNSReport }) {
  const { zones, recordTypes } = getProblemZones(report);
  if (zones.length === 0) return null;
  const count = `${zones.length} of ${report.zoneResults.length} DNS zones`;
  return (
    <>
      <Finding>
        <WarningGlyph /> {count} {zones.length === 1 ? 'is' : 'are'} not fully routed through DOre.
      </Finding>
      <Finding>The OS resolver is not sending some queries for the zones below to DOre.</Finding>
      <NamesTable
        data={zones}
        columns={[
          { key: 'zone', headerText: 'Zone' },
          ...recordTypes.map((type) => ({
            altKey: type,
            headerText: type,
            render: (zone: (typeof zones)[number]) => <RecordResultCell record={getRecord(zone, type)} />,
          })),
        ]}
      />
    </>
  );
}

function RecordResultCell({ record }: { record: RecordResult | undefined }) {
  if (!record) return <Cell />;
  return (
    <Cell>
      <DnsZoneStatusLabel status={record.status} />
      {record.observedIp && ` (${record.observedIp})`}
    </Cell>
  );
}

function DnsZoneStatusLabel({ status }: { status: DNSZoneStatus }) {
  switch (status) {
    case DNSZoneStatus.DNS_ZONE_STATUS_OK:
      return <SuccessGlyph />;
    case DNSZoneStatus.DNS_ZONE_STATUS_HIJACKED:
      return 'Hijacked';
    case DNSZoneStatus.DNS_ZONE_STATUS_NOT_REGISTERED:
      return 'Not registered';
    case DNSZoneStatus.DNS_ZONE_STATUS_TIMEOUT:
      return 'Timeout';
    case DNSZoneStatus.DNS_ZONE_STATUS_RESOLVER_ERROR:
      return 'Resolver error';
    default:
      return `Unknown (${status})`;
  }
}
