import { defineSlotRecipe, defineStyle } from '@chakra-ui/react';

const item = defineStyle({
  display: 'flex',
  flexShrink: 0,
  alignItems: 'center',
  width: 'full',
  color: 'text.main',
  cursor: 'pointer',
  outline: 'none',
  textAlign: 'start',
  userSelect: 'none',
  transitionProperty: 'background-color, color',
  transitionDuration: 'fast',
  _highlighted: { background: 'interactive.tonal.neutral.0' },
  _disabled: { layerStyle: 'disabled', cursor: 'default' },
});

const smallBox = defineStyle({ display: 'inline-flex', alignItems: 'center', justifyContent: 'center' });

const smallItem = defineStyle({ gap: '1', paddingInline: '2', paddingBlock: '1', textStyle: 'body3' });
const mediumItem = defineStyle({ gap: '2', paddingInline: '3', paddingBlock: '2', textStyle: 'body2' });

export const menu = defineSlotRecipe({
  className: 'varnek-menu',
  slots: [
    'content',
    'item',
    'triggerItem',
    'itemText',
    'itemIndicator',
    'itemGroupLabel',
    'indicator',
    'itemCommand',
    'separator',
    'arrow',
    'arrowTip',
  ],
  base: {
    content: {
      '--menu-background': 'colors.levels.elevated',
      '--menu-z-index': 'zIndex.menu',
      display: 'flex',
      flexDirection: 'column',
      zIndex: 'calc(var(--menu-z-index) + var(--layer-index, 0))',
      minWidth: '36',
      maxHeight: 'var(--available-height)',
      paddingBlock: '1',
      borderRadius: 'sm',
      background: 'var(--menu-background)',
      boxShadow: 'lg',
      color: 'text.main',
      outline: 'none',
      overflowY: 'auto',
      scrollbarColor: '{colors.interactive.tonal.neutral.2} transparent',
      scrollbarWidth: 'thin',
      _open: { animationStyle: 'scale-fade-in', animationDuration: 'fast' },
      _closed: { animationStyle: 'scale-fade-out', animationDuration: 'fast' },
    },
    item,
    triggerItem: item,
    itemText: { flex: 1, truncate: true },
    itemIndicator: smallBox,
    itemGroupLabel: { paddingBlock: '1', color: 'text.muted', textStyle: 'subtitle3' },
    indicator: { ...smallBox, flexShrink: 0 },
    itemCommand: {
      marginInlineStart: 'auto',
      paddingInlineStart: '4',
      color: 'text.muted',
      fontFamily: 'inherit',
      fontWeight: 'regular',
      letterSpacing: 'widest',
      opacity: 0.6,
    },
    separator: {
      flexShrink: 0,
      height: '1px',
      border: 'none',
      marginBlock: '1',
      background: 'interactive.tonal.neutral.2',
    },
    arrow: { '--arrow-size': 'sizes.3', '--arrow-background': 'var(--menu-background)' },
  },
  variants: {
    size: {
      sm: {
        item: smallItem,
        triggerItem: smallItem,
        itemGroupLabel: { paddingInline: '2' },
        itemCommand: { fontSize: 'xs' },
      },
      md: {
        item: mediumItem,
        triggerItem: mediumItem,
        itemGroupLabel: { paddingInline: '3' },
        itemCommand: { fontSize: 'sm' },
      },
    },
  },
  defaultVariants: { size: 'md' },
});
