const ESCAPES: Readonly<Record<string, string>> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#39;',
};

/**
 * Markup that may be put into the page as it is. Plain text stays a string, so that the two can't be confused: what
 * members write becomes markup only through `escape` or `cleanHtml`.
 */
export class Html {
  static readonly EMPTY = new Html('');

  private constructor(
    readonly markup: string,
    /** Whether members wrote any of the markup. Styles keep such markup inside the element that shows it. */
    readonly isForeign = false,
  ) {}

  /** Markup that shows the text exactly as it was written. */
  static escape(text: string): Html {
    return new Html(text.replace(/[&<>"']/g, (character) => ESCAPES[character] ?? ''));
  }

  /** Only for our own texts, and for what the platform's administration writes. */
  static trust(markup: string): Html {
    return new Html(markup);
  }

  /** For members' markup that `cleanHtml` has cleaned. */
  static foreign(markup: string): Html {
    return new Html(markup, true);
  }

  static of(text: string | Html): Html {
    return text instanceof Html ? text : Html.escape(text);
  }

  /** Markup around values: each value that isn't markup itself is escaped. */
  static format(parts: TemplateStringsArray, ...values: readonly (string | Html)[]): Html {
    return new Html(
      parts.reduce((markup, part, index) => markup + Html.of(values[index - 1] ?? '').markup + part),
      values.some(isForeign),
    );
  }

  static join(items: readonly (string | Html)[], separator = ''): Html {
    return new Html(items.map((item) => Html.of(item).markup).join(separator), items.some(isForeign));
  }

  static list(items: readonly (string | Html)[]): Html {
    return Html.format`<ul>${Html.join(items.map((item) => Html.format`<li>${item}</li>`))}</ul>`;
  }

  isBlank(): boolean {
    return this.markup.trim() === '';
  }

  toString(): string {
    return this.markup;
  }
}

function isForeign(content: string | Html): boolean {
  return content instanceof Html && content.isForeign;
}

/** Shows plain text as text, and `Html` as markup. */
export function setContent(element: Element, content: string | Html): void {
  element.classList.toggle('foreignMarkup', isForeign(content));
  if (content instanceof Html) element.innerHTML = content.markup;
  else element.textContent = content;
}
