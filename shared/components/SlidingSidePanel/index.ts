export {
  type InfoGuideConfig,
  InfoGuidePanelContext,
  InfoGuidePanelProvider,
  useInfoGuide,
} from './InfoGuidePanelContext';
export {
  InfoGuideContainer,
  InfoGuideHeader,
  InfoGuideSidePanel,
  marginTransitionCss,
} from './InfoGuideSidePanel';
export { SlidingSidePanel } from './SlidingSidePanel';
