import { listProcesses } from '#src/testing/listProcesses';
import type { Application } from '../../e2e/startApplication';

/** The memory of the main process and of its children that run in Node, in MB. */
export function getNodeMemory({ id: mainId }: Pick<Application, 'id'>): number {
  return listProcesses()
    .filter(({ id, parent, command }) => /^\S*\bnode /.test(command) && (id === mainId || parent === mainId))
    .reduce((sum, { memoryKB }) => sum + memoryKB / 1024, 0);
}
