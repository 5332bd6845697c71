import type { ComponentType } from 'react';

/** The parts of the index, in its order. */
export const groups = [
  'Foundations',
  'Layout and text',
  'Buttons and inputs',
  'Messages and status',
  'Floating widgets',
  'Cards and labels',
  'Icons',
  'Package components',
] as const;

/**
 * One section of the gallery. To add yours, add a file to `sections/` that exports it:
 *
 *     export const section: Section = {
 *       title: 'Buttons',
 *       group: 'Buttons and inputs',
 *       Component: () => <Example title="Sizes">…</Example>,
 *     };
 *
 * Show every state that a widget has, each in an `Example`. Files without a `section` are parts of others. The
 * gallery's end-to-end test takes a picture of each section in both colour modes.
 */
export interface Section {
  title: string;
  group: (typeof groups)[number];
  Component: ComponentType;
}

const modules = import.meta.glob<{ section?: Section }>('./sections/*.tsx', { eager: true });

export const sections: Section[] = Object.values(modules).flatMap(({ section }) => section ?? []);

/** The section's name in an address and in the name of its pictures. */
export function sectionId({ title }: Section): string {
  return title.toLowerCase().replace(/[^a-z0-9]+/g, '-');
}
