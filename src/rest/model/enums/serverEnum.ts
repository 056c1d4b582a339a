/** VERY_GOOD is "veryGood" in JSON. Three underscores stand for one that stays: MS___WORD is "ms_word". */
type JsonText<Name extends string> = Name extends `${infer First}___${infer Rest}`
  ? `${JsonText<First>}_${JsonText<Rest>}`
  : Name extends `${infer First}_${infer Rest}`
    ? `${Lowercase<First>}${PascalText<Rest>}`
    : Lowercase<Name>;

type PascalText<Name extends string> = Name extends `${infer First}_${infer Rest}`
  ? `${Capitalize<Lowercase<First>>}${PascalText<Rest>}`
  : Capitalize<Lowercase<Name>>;

export type ServerEnum<Name extends string = string> = { readonly [N in Name]: JsonText<N> };

/** The type of a server enum's constants: the very texts that the server uses in JSON. */
export type ConstantOf<E> = E[keyof E] & string;

/**
 * Makes the table of a server enum from the names of its constants, in their order.
 * A constant is its JSON text, so that it can be written, compared and sent as it is.
 */
// Lets the build drop enums that nobody uses.
/* @__NO_SIDE_EFFECTS__ */
export function serverEnum<const Names extends readonly string[]>(
  ...names: Names
): ServerEnum<Names[number]> {
  const table: Record<string, string> = {};
  for (const name of names) table[name] = toJsonText(name);
  return Object.freeze(table) as ServerEnum<Names[number]>;
}

function toJsonText(name: string): string {
  return name
    .toLowerCase()
    .replace(/_(__)?(.)/g, (_, kept, letter: string) => (kept ? `_${letter}` : letter.toUpperCase()));
}

/** Every constant, in the order of the enum. */
export function valuesOf<E extends object>(type: E): ConstantOf<E>[] {
  return Object.values(type) as ConstantOf<E>[];
}

/** The constant for a text that the server sent, or null for a text outside the enum. */
export function constantOf<E extends object>(type: E, text: string | null | undefined): ConstantOf<E> | null {
  return valuesOf(type).find((value) => value === text) ?? null;
}

/** The name of a constant ("VERY_GOOD"), or null for a text outside the enum. */
export function nameOf<E extends object>(
  type: E,
  constant: string | null | undefined,
): (keyof E & string) | null {
  const entry = Object.entries(type).find(([, value]) => value === constant);
  return entry ? (entry[0] as keyof E & string) : null;
}

/** The constant with a name. An unknown name is a programming error and throws. */
export function constantNamed<E extends object>(type: E, name: string): ConstantOf<E> {
  const entry = Object.entries(type).find(([key]) => key === name);
  if (!entry) throw new Error(`No enum constant ${name}`);
  return entry[1] as ConstantOf<E>;
}
