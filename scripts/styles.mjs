// Joins the style files of `src/client` into one text, in the order that their imports state.
import { readdirSync, readFileSync } from 'node:fs';
import { dirname, join, relative, resolve } from 'node:path';

const client = resolve(import.meta.dirname, '../src/client');

/** Returns the text of all style files. Fails if one of them is never imported: its rules would be missing. */
export function joinStyles() {
  const waiting = new Set(
    readdirSync(client, { recursive: true })
      .filter((name) => name.endsWith('.less'))
      .map((name) => join(client, name)),
  );
  const read = (file) => {
    if (!waiting.delete(file)) throw new Error(`${relative(client, file)} is missing, or imported twice`);
    return readFileSync(file, 'utf8').replace(/^@import '(.+)';$/gm, (_, name) =>
      read(join(dirname(file), name)),
    );
  };
  const style = read(join(client, 'styles.less'));
  for (const file of waiting) throw new Error(`No style imports ${relative(client, file)}`);
  return style;
}
