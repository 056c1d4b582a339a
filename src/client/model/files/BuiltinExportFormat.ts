/** In what form the result of a custom operation is asked for again. */
export const BuiltinExportFormat = {
  CSV: 'csv',
  PDF: 'pdf',
  /** The next page of the rows. */
  PAGE: 'page',
} as const;
export type BuiltinExportFormat = (typeof BuiltinExportFormat)[keyof typeof BuiltinExportFormat];
