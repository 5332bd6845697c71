export { ResourceIcon } from './ResourceIcon';
export {
  forAllThemes,
  iconNames,
  isResourceIconName,
  type ResourceIconName,
  type ResourceIconSpec,
  resourceIconSpecs,
} from './resourceIconSpecs';
