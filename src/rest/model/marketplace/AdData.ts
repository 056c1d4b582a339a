import type { Currency } from '@/rest/model/banking/Currency';
import type { CustomField, FilesAndImages } from '@/rest/model/common/CustomField';
import type { CustomValues } from '@/rest/model/common/CustomValues';
import type { StoredFile } from '@/rest/model/common/StoredFile';
import type { AdKind, AdStatusEnum } from '@/rest/model/enums';
import type { DatePeriod } from '@/rest/model/json/ranges';
import type { Address } from '@/rest/model/users/Address';
import type { Decimal } from '@/utils/Decimal';
import type { AdCategory } from './AdCategory';

/** An advertisement as the server sends it for a form, and as the form sends it back. */
export interface AdEdit {
  readonly kind?: AdKind | null;
  /** The version that was edited, by which the server notices changes made meanwhile. */
  readonly version?: number | null;
  readonly name?: string | null;
  readonly description?: string | null;
  readonly categories?: readonly string[] | null;
  readonly price?: Decimal | string | null;
  readonly currency?: string | null;
  readonly promotionalPrice?: Decimal | string | null;
  readonly promotionalPeriod?: DatePeriod | null;
  readonly publicationPeriod?: DatePeriod | null;
  readonly customValues?: CustomValues | null;
  readonly addresses?: readonly string[] | null;
  readonly submitForAuthorization?: boolean | null;
}

/** Data for the form of a new or an existing advertisement. */
export interface AdDataForEdit {
  readonly advertisement?: AdEdit;
  readonly categories?: readonly AdCategory[];
  readonly maxCategoriesPerAd?: number;
  readonly currencies?: readonly Currency[];
  readonly customFields?: readonly CustomField[];
  /** The addresses of the owner. */
  readonly addresses?: readonly Address[];
  readonly maxImages?: number;
  readonly requiresAuthorization?: boolean;
  /** Whether the user may make another advertisement. */
  readonly canCreate?: boolean;
  /** Sent by servers before 4.17 in place of `canCreate`. */
  readonly canCreateNew?: boolean;

  // For an existing advertisement
  readonly status?: AdStatusEnum;
  readonly creationDate?: string;
  readonly binaryValues?: FilesAndImages;
  /** Servers before 4.17 send the images in a response of their own. */
  readonly images?: readonly StoredFile[];
}
