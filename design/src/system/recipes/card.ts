import { defineSlotRecipe } from '@chakra-ui/react';

export const card = defineSlotRecipe({
  className: 'varnek-card',
  slots: ['root', 'header', 'body', 'footer', 'title', 'description'],
  base: {
    root: {
      display: 'flex',
      position: 'relative',
      flexDirection: 'column',
      minWidth: '0',
      borderRadius: 'md',
      background: 'levels.surface',
      boxShadow: 'md',
      color: 'text.main',
      overflowWrap: 'anywhere',
    },
    header: {
      display: 'flex',
      flexDirection: 'column',
      gap: '1',
      paddingInline: '5',
      paddingTop: '5',
    },
    body: { display: 'flex', flex: 1, flexDirection: 'column', padding: '5' },
    footer: { display: 'flex', alignItems: 'center', gap: '2', paddingInline: '5', paddingBottom: '5' },
    title: { textStyle: 'h3' },
    description: { color: 'text.slightlyMuted' },
  },
});
