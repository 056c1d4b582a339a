import DOMPurify from 'dompurify';
import { Html } from '@/utils/Html';
import { isLink } from '@/utils/webAddress';

const TAGS: readonly string[] = (
  'a b big blockquote br center code dd del div dl dt em figcaption figure font h1 h2 h3 h4 h5 h6 hr i img ins li ' +
  'mark ol p pre s small span strike strong sub sup table tbody td tfoot th thead tr u ul'
).split(' ');

const ATTRIBUTES: readonly string[] = (
  'align alt bgcolor border cellpadding cellspacing color colspan dir face height href lang rowspan size src start ' +
  'style title valign width'
).split(' ');

/** A tag or an entity. Other words in angle brackets, such as "<none>", are part of a plain text. */
const MARKUP = new RegExp(`</?(?:${TAGS.join('|')})[\\s/>]|&#?\\w+;`, 'i');

const BLOCKS =
  'blockquote, center, dd, div, dl, dt, figcaption, figure, h1, h2, h3, h4, h5, h6, hr, li, ol, p, pre, table, td, th, ' +
  'tr, ul';

// Characters that stand for a line break and for the edge of a block. They don't occur in texts.
const LINE_BREAK = '\v';
const EDGE = '\f';

/**
 * Blanks, perhaps with edges among them: those are one edge. A line break at the end of a block begins no further line. The
 * pattern takes all blanks at once, because looking for an edge behind each of them takes minutes in a long text.
 */
const GAPS = /\v?[ \t\r\n\f]+/g;

/** The properties that a style attribute may set: the look of the content, but not its position. */
const STYLES =
  /^(?:background-color|border(?:-[a-z]+)*|color|font(?:-[a-z]+)*|(?:max-)?(?:height|width)|letter-spacing|line-height|list-style-type|margin(?:-[a-z]+)?|padding(?:-[a-z]+)?|text-[a-z-]+|vertical-align|white-space)$/;

/** Allows no negative lengths, which could move content over other parts of the page, and no functions but colours. */
const STYLE_VALUE = /^(?:[\w\s#.,%'"!]|-(?=[a-z])|rgba?\([\d\s.,%]+\))+$/i;

DOMPurify.addHook('uponSanitizeAttribute', (_, attribute) => {
  if (attribute.attrName === 'href') attribute.keepAttr = isLink(attribute.attrValue.trim());
  if (attribute.attrName === 'style') attribute.attrValue = keepFormatting(attribute.attrValue);
});

function keepFormatting(style: string): string {
  const isFormatting = (declaration: string) => {
    const [, name = '', value = ''] = /^([^:]*):(.*)$/s.exec(declaration) ?? [];
    return STYLES.test(name.trim().toLowerCase()) && STYLE_VALUE.test(value);
  };
  const declarations = style.split(';').filter((declaration) => declaration.trim() !== '');
  return declarations.every(isFormatting) ? style : declarations.filter(isFormatting).join(';');
}

/**
 * Removes everything that could run code from the markup, and keeps formatting, links and pictures. An element whose
 * tag isn't in `tags` is removed, but its content stays.
 */
function clean(markup: string, tags = TAGS, attributes = ATTRIBUTES): string {
  return DOMPurify.sanitize(markup, {
    ALLOWED_TAGS: [...tags],
    ALLOWED_ATTR: [...attributes],
    ALLOW_DATA_ATTR: false,
    ALLOW_ARIA_ATTR: false,
    // Allows web, mail and phone addresses, and values that aren't addresses. Pictures embedded as data are allowed by
    // DOMPurify itself.
    ALLOWED_URI_REGEXP: /^(?:(?:https?|mailto|tel):|[^a-z]|[a-z+.-]+(?:[^a-z+.\-:]|$))/i,
  });
}

/** Cleans markup that members wrote. */
export function cleanHtml(markup: string | null | undefined, tags?: readonly string[]): Html {
  return Html.foreign(clean(markup ?? '', tags));
}

/** Cleans texts of the server's administration, which may also use the application's own style names. */
export function cleanTranslation(markup: string): Html {
  return Html.trust(clean(markup, TAGS, [...ATTRIBUTES, 'class']));
}

/**
 * The plain text of a text that the administration may have formatted. Cleaning it first leaves out what isn't shown,
 * such as styles.
 */
export function withoutFormatting(text: string): string {
  return MARKUP.test(text) ? toPlainText(cleanTranslation(text).markup) : text;
}

/** Converts markup to plain text, in which every block and every line break begins a new line. */
export function toPlainText(markup: string | null | undefined): string {
  const template = document.createElement('template');
  template.innerHTML = markup ?? '';
  const { content } = template;
  for (const lineBreak of content.querySelectorAll('br')) lineBreak.replaceWith(LINE_BREAK);
  for (const block of content.querySelectorAll(BLOCKS)) {
    block.before(EDGE);
    block.after(EDGE);
  }
  return (content.textContent ?? '')
    .replace(GAPS, (gap) => (gap.includes(EDGE) ? '\n' : gap))
    .replace(/^\n/, '')
    .replaceAll(LINE_BREAK, '\n')
    .replaceAll('\u00a0', ' ');
}
