import { message } from '@/client/utils/text/TranslationHelper';

/** @param title the title of the page that has sent the request, if it has one */
export function describeUnclearOutcome(title: string | undefined): string {
  return [title, message('PAYMENTS.unknownOutcome')].filter(Boolean).join(': ');
}
