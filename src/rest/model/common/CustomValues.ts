/** The values of custom fields by the internal name of the field, or by its identifier when it has none. */
export type CustomValues = Readonly<Record<string, string | null>>;
