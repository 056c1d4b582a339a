import DOMPurify from 'dompurify';

/** The declarations that the picture's styles may have. Others, such as `position`, could move it over the page. */
const STYLE = /^\s*(?:fill|stroke|stop|clip-rule|opacity|color)[a-z-]*\s*:[\w\s#.,%()-]+$/i;

let purifier: ReturnType<typeof DOMPurify> | null = null;

/** Creates the purifier only for the first drawing, because that takes time, and the first pages have none. */
function getPurifier(): ReturnType<typeof DOMPurify> {
  if (purifier) return purifier;
  purifier = DOMPurify(window);
  purifier.addHook('uponSanitizeAttribute', (_, attribute) => {
    if (attribute.attrName !== 'style') return;
    attribute.attrValue = attribute.attrValue
      .split(';')
      .filter((declaration) => STYLE.test(declaration))
      .join(';');
  });
  return purifier;
}

/** The drawing in a piece of markup, without scripts, links, style sheets and pictures from elsewhere. */
export function cleanSvg(markup: string): SVGElement | null {
  const content = getPurifier().sanitize(markup, {
    USE_PROFILES: { svg: true, svgFilters: true },
    FORBID_TAGS: ['a', 'feimage', 'image', 'style'],
    FORBID_ATTR: ['class', 'href', 'xlink:href'],
    ALLOW_DATA_ATTR: false,
    RETURN_DOM_FRAGMENT: true,
  });
  return content?.querySelector('svg') ?? null;
}
