export { AdvancedSearchToggle } from './AdvancedSearchToggle';
export { PredicateDocumentation } from './PredicateDocumentation';
