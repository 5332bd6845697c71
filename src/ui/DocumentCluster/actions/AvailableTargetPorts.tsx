import { MenuItem, MenuItemSectionLabel } from '#design/Menu';
import type { PortRange } from '#gen/varnek/lib/orvane/v1/app';
import { formatPortRange } from '../../services/apps/appAddress';

type AvailableTargetPortsProps = { tcpPorts: PortRange[]; onItemClick(port: number): void };

/** Choosing a range connects to its first port. */
export function AvailableTargetPorts({ tcpPorts, onItemClick }: AvailableTargetPortsProps) {
  return (
    <>
      <MenuItemSectionLabel>Available target ports</MenuItemSectionLabel>
      {tcpPorts.map((range) => (
        <MenuItem
          key={range.port}
          title="Start DOre and copy address to clipboard"
          onClick={() => onItemClick(range.port)}
        >
          {formatPortRange(range)}
        </MenuItem>
      ))}
    </>
  );
}
