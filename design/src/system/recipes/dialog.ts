import { defineSlotRecipe, defineStyle } from '@chakra-ui/react';

const fadeIn = defineStyle({ animationStyle: 'fade-in', animationDuration: 'dialog' });
const fadeOut = defineStyle({
  animationStyle: 'fade-out',
  animationDuration: 'dialog',
  animationFillMode: 'forwards',
});

/** Sets no `z-index`: the stack of layers gives each dialog the one that it needs. */
export const dialog = defineSlotRecipe({
  className: 'varnek-dialog',
  slots: ['backdrop', 'positioner', 'content', 'header', 'title', 'body', 'footer', 'closeTrigger'],
  base: {
    backdrop: {
      position: 'fixed',
      inset: '0',
      background: 'blackAlpha.600',
      _open: fadeIn,
      _closed: fadeOut,
    },
    positioner: {
      display: 'flex',
      position: 'fixed',
      inset: '0',
      overflow: 'auto',
      overscrollBehavior: 'none',
      // Lets clicks beside the content through to the backdrop.
      pointerEvents: 'none',
    },
    content: {
      display: 'flex',
      position: 'relative',
      flexDirection: 'column',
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
      pointerEvents: 'auto',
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
