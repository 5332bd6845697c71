export { SVGIcon } from './SVGIcon';
export { VarnekGearIcon } from './VarnekGearIcon';
