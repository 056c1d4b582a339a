import { shell } from '@/client/utils/shell';
import type { Page } from '../Page';

/** Marks the field of the property, and shows why its value is refused. */
export function refuseField(page: Page, property: string, reason: string): void {
  page.markFieldAsError(property);
  shell().notices.showError(reason);
}
