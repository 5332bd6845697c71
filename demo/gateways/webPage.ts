export type PageContent = { title: string; body: string };

/** A small web page in the system's own colours. */
export function renderPage({ title, body }: PageContent): string {
  return `<!doctype html>
<html lang="en">
  <meta name="viewport" content="width=device-width">
  <title>${title}</title>
  <style>
    :root { color-scheme: light dark; font: 16px / 1.5 system-ui, sans-serif }
    body { max-width: 24rem; margin: 15vh auto; padding: 0 1rem }
    h1 { font-size: 1.5rem }
    button { display: block; width: 100%; margin: .5rem 0; padding: .75rem 1rem; font: inherit; text-align: left }
  </style>
  <h1>${title}</h1>
  ${body}
</html>`;
}
