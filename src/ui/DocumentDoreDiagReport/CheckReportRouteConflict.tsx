import { Link } from '#design/Link';
import { type CheckReport, CheckReportStatus } from '#gen/varnek/lib/dore/diag/v1/report';
import type { RouteConflict } from '#gen/varnek/lib/dore/diag/v1/route_conflict_report';
import { type TableColumn, TextCell } from '#shared/components/DataTable';
import { DORE_CIDR_DOCUMENTATION_URL } from '../documentation';
import { reportOneOfIsRouteConflictReport } from './findings';
import { Finding, NamesTable, SuccessGlyph, WarningGlyph } from './reportParts';

export function CheckReportRouteConflict({ checkReport: { status, report } }: { checkReport: CheckReport }) {
  if (!reportOneOfIsRouteConflictReport(report)) return null;
  if (status === CheckReportStatus.OK) {
    return (
      <Finding>
        <SuccessGlyph /> There are no network routes in conflict with DOre.
      </Finding>
    );
  }
  const { routeConflicts } = report.routeConflictReport;
  return (
    <div>
      <Finding>
        <WarningGlyph /> There{' '}
        {routeConflicts.length === 1 ? 'is a network route' : 'are multiple network routes'} in conflict with
        DOre.
      </Finding>
      <Finding>
        This might cause the traffic meant for DOre to be captured by another interface. The cluster admin
        might be able to resolve this problem by{' '}
        <Link href={DORE_CIDR_DOCUMENTATION_URL}>adjusting the IPv4 CIDR range used by DOre</Link>.
      </Finding>
      <NamesTable data={routeConflicts} columns={columns} />
    </div>
  );
}

const columns: TableColumn<RouteConflict>[] = [
  { key: 'doreDest', headerText: 'DOre destination' },
  { key: 'dest', headerText: 'Conflicting destination' },
  { key: 'interfaceName', headerText: 'Interface' },
  {
    key: 'interfaceApp',
    headerText: 'Set up by',
    render: ({ interfaceApp }) => <TextCell data={interfaceApp || 'unknown'} />,
  },
];
