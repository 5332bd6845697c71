export { ResourceIcon } from './ResourceIcon';
export {
  iconNames,
  isResourceIconName,
  type ResourceIconName,
  resourceIconSpecs,
} from './resourceIconSpecs';
