export { ResourceIcon } from './ResourceIcon';
export {
  iconNames,
  isResourceIconName,
  type ResourceIconName,
  type ResourceIconSpec,
  resourceIconSpecs,
} from './resourceIconSpecs';
