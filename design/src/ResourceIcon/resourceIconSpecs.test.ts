import { existsSync } from 'node:fs';
import { describe, expect, it } from 'vitest';
import { iconNames, isResourceIconName, resourceIconSpecs } from './resourceIconSpecs';

describe('the resource icons', () => {
  it('have an image file for both colour modes', () => {
    const images = Object.values(resourceIconSpecs).flatMap(({ dark, light }) => [dark, light]);

    expect(images).toHaveLength(2 * 297);
    expect(images.filter((image) => !existsSync(new URL(image)))).toEqual([]);
    expect(new Set(images).size).toBe(397);
  });

  // An application without an icon of its own gets the first name that its own name contains.
  it.each([
    ['githubenterprise', 'git'],
    ['dropboxprod', 'box'],
    ['kubeserverstaging', 'kube'],
    ['my101domains', '101domain'],
    ['apolloanthropic', 'anthropic'],
    ['tlaplusdocs', 'tlaplus'],
  ])('give %s the icon %s by their order', (application, icon) => {
    expect(iconNames.find((name) => application.includes(name))).toBe(icon);
  });

  it('are known by their exact names alone', () => {
    expect(isResourceIconName('slack')).toBe(true);
    expect(isResourceIconName('Slack')).toBe(false);
    expect(isResourceIconName('constructor')).toBe(false);
  });
});
