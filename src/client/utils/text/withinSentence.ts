/** A label as it is written within a sentence: in lower case, except in German, whose nouns keep their capitals. */
export function withinSentence(label: string): string {
  return document.documentElement.lang.startsWith('de') ? label : label.toLowerCase();
}
