import type { InputErrorCode } from '@/rest/model/enums';

/** Why the server refused what was sent. */
export interface InputError {
  readonly code?: InputErrorCode;
  readonly generalErrors?: readonly string[];
  /** The names of the fields in error, in the order in which to show them. */
  readonly properties?: readonly string[];
  readonly propertyErrors?: Readonly<Record<string, readonly string[]>>;
  readonly customFields?: readonly string[];
  readonly customFieldErrors?: Readonly<Record<string, readonly string[]>>;
  readonly maxItems?: number;
  /** In bytes. */
  readonly maxFileSize?: number;
}
