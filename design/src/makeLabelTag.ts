/** A resource's label as people read it: `env: prod`. */
export function makeLabelTag({ name, value }: { name: string; value: string }): string {
  return `${name}: ${value}`;
}
