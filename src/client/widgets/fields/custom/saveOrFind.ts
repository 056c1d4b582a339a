import { isStale } from '@/client/utils/errorQueries';
import type { Call } from '@/rest/ask';
import type { CustomValues } from '@/rest/model/common/CustomValues';
import type { Maybe } from '@/utils/Maybe';
import type { CustomFieldForm } from './CustomFieldForm';

/**
 * A web view may send a save twice. Then the second is refused because of the changes that the first has made. So a save
 * also succeeds if what is stored by then has the changes of the form.
 */
export function saveOrFind<Request>(
  save: Call<Request, unknown>,
  form: CustomFieldForm,
  findStored: () => Promise<{ readonly customValues?: Maybe<CustomValues> } | undefined>,
): Call<Request, unknown> {
  return async (request) => {
    try {
      return await save(request);
    } catch (error) {
      const stored = isStale(error) ? await findStored().catch(() => undefined) : undefined;
      if (stored && form.isSavedIn(stored.customValues)) return null;
      throw error;
    }
  };
}
