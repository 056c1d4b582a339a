/** The formats in which the result of a custom operation can be requested again. */
export const BuiltinExportFormat = {
  CSV: 'csv',
  PDF: 'pdf',
  /** Not a file, but the next page of the result's rows. */
  PAGE: 'page',
} as const;
export type BuiltinExportFormat = (typeof BuiltinExportFormat)[keyof typeof BuiltinExportFormat];
