export {
  type InfoGuideConfig,
  InfoGuidePanelProvider,
  useInfoGuide,
} from './InfoGuidePanelContext';
export { InfoGuideSidePanel, marginTransitionCss } from './InfoGuideSidePanel';
export { SlidingSidePanel } from './SlidingSidePanel';
