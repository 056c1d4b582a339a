/*
 * Gives the general breadcrumb its two marketplace labels, and passes the callback for a tapped
 * level straight on.
 */
import { message } from '@/client/utils/text/TranslationHelper';
import { Breadcrumb } from '@/client/widgets/display/Breadcrumb';

export class AdCategoriesBreadcrumb extends Breadcrumb {
  constructor(onLevel: (level: number) => void) {
    super(message('MARKETPLACE.mainCategory'), message('MARKETPLACE.categories'), onLevel);
  }
}
