type IdName<Template extends string> = Template extends `${string}:${infer Name}/${infer Rest}`
  ? Name | IdName<Rest>
  : Template extends `${string}:${infer Name}`
    ? Name
    : never;

/** The ids that a template such as "/clusters/:rootClusterId" names. */
export type TemplateIds<Template extends string> = Record<IdName<Template>, string>;

/** The URIs that a template stands for. */
export type TemplateUri<Template extends string> = Template extends `${infer Start}:${string}/${infer Rest}`
  ? `${Start}${string}/${TemplateUri<Rest>}`
  : Template extends `${infer Start}:${string}`
    ? `${Start}${string}`
    : Template;

export type Match<Ids> = { params: Ids };

/** Matches a URI that consists of exactly the template's segments. */
export function matchTemplate<Template extends string>(
  uri: string,
  template: Template,
): Match<TemplateIds<Template>> | undefined {
  const sameLength = splitUri(uri).length === splitUri(template).length;
  return sameLength ? matchStart(uri, template) : undefined;
}

/** Matches a URI whose first segments are those of the template. */
export function matchStart<Template extends string>(
  uri: string,
  template: Template,
): Match<TemplateIds<Template>> | undefined {
  const segments = splitUri(uri);
  const ids: Record<string, string> = {};

  for (const [index, expected] of splitUri(template).entries()) {
    const segment = segments[index];
    if (expected.startsWith(':')) {
      if (!segment) return undefined;
      ids[expected.slice(1)] = segment;
    } else if (segment?.toLowerCase() !== expected.toLowerCase()) {
      return undefined;
    }
  }
  return { params: ids as TemplateIds<Template> };
}

/** Replaces the placeholders of the template with the ids, without encoding them. */
export function fillTemplate<Template extends string>(
  template: Template,
  ids: TemplateIds<Template>,
): TemplateUri<Template> {
  const uri = template.replace(/:(\w+)/g, (_, name: IdName<Template>) => ids[name]);
  return uri as TemplateUri<Template>;
}

function splitUri(uri: string): string[] {
  return uri.replace(/\/$/, '').split('/');
}
