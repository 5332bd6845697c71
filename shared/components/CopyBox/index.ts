export { CliCommand } from './CliCommand';
export { TextSelectCopy } from './TextSelectCopy';
export { TextSelectCopyMulti } from './TextSelectCopyMulti';
