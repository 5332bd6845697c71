import { Icon } from '#design/system/components/Icon';
import { Spinner } from '#design/system/components/Spinner';
import {
  CheckCircleIcon,
  InfoIcon,
  WarningCircleIcon,
  WarningIcon,
  XIcon,
} from '#design/system/components/statusIcons';
import { Example } from '../../Example';
import type { Section } from '../../section';

const statusIcons = { CheckCircleIcon, InfoIcon, WarningCircleIcon, WarningIcon, XIcon };
const sizes = ['inherit', 'xs', 'sm', 'md', 'lg', 'xl', '2xl'] as const;

export const section: Section = {
  title: 'Status glyphs and spinner',
  group: 'System components',
  Component: () => (
    <>
      {Object.entries(statusIcons).map(([name, Glyph]) => (
        <Example key={name} title={name}>
          {sizes.map((size) => (
            <Glyph key={size} size={size} />
          ))}
          <Glyph size="lg" color="interactive.solid.accent.default" />
        </Example>
      ))}
      <Example title="Icon, around a drawing of the caller's">
        <Icon size="lg" asChild={false} viewBox="0 0 24 24">
          <circle cx="12" cy="12" r="8" fill="currentColor" />
        </Icon>
      </Example>
      <Example title="Spinner">
        {(['inherit', 'xs', 'sm', 'md', 'lg', 'xl'] as const).map((size) => (
          <Spinner key={size} size={size} />
        ))}
        <Spinner css={{ '--spinner-track-color': 'colors.interactive.tonal.neutral.1' }} />
      </Example>
    </>
  ),
};
