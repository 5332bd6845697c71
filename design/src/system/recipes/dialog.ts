import { defineSlotRecipe, defineStyle } from '@chakra-ui/react';

const fadeIn = defineStyle({ animationStyle: 'fade-in', animationDuration: 'dialog' });
const fadeOut = defineStyle({ animationStyle: 'fade-out', animationDuration: 'dialog' });

const layer = { '--dialog-z-index': 'zIndex.popover' };
const onLayer = 'calc(var(--dialog-z-index) + var(--layer-index, 0))';

export const dialog = defineSlotRecipe({
  className: 'varnek-dialog',
  slots: ['backdrop', 'positioner', 'content', 'header', 'title', 'body', 'footer', 'closeTrigger'],
  base: {
    backdrop: {
      ...layer,
      position: 'fixed',
      inset: '0',
      zIndex: `calc(${onLayer} - 1)`,
      background: 'blackAlpha.600',
      _open: fadeIn,
      _closed: fadeOut,
    },
    positioner: {
      ...layer,
      display: 'flex',
      position: 'fixed',
      inset: '0',
      zIndex: onLayer,
      overflow: 'auto',
      overscrollBehavior: 'none',
      pointerEvents: 'auto',
    },
    content: {
      ...layer,
      display: 'flex',
      position: 'relative',
      flexDirection: 'column',
      zIndex: onLayer,
      maxWidth: 'calc(100vw - {sizes.24})',
      maxHeight: 'calc(100vh - {sizes.24})',
      margin: 'auto',
      paddingInline: '6',
      paddingTop: '5',
      paddingBottom: '6',
      borderRadius: 'md',
      background: 'levels.surface',
      boxShadow: 'dialog',
      color: 'text.main',
      outline: 'none',
      overflowY: 'auto',
      textStyle: 'body2',
      _open: fadeIn,
      _closed: fadeOut,
    },
    header: { display: 'flex', flexShrink: 0, alignItems: 'center', minHeight: '8', marginBottom: '3' },
    title: { textStyle: 'h2' },
    body: { display: 'flex', flex: 1, flexDirection: 'column', _notLast: { marginBottom: '5' } },
    footer: { display: 'flex', justifyContent: 'flex-end', gap: '2' },
    closeTrigger: { position: 'absolute', top: '3', insetInlineEnd: '3' },
  },
});
