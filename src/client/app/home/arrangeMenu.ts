import type { MenuAction } from '@/client/widgets/buttons/MenuAction';
import { createBlock } from '@/client/widgets/core/parts';

/** What is done most comes first. */
const MAIN_STYLES = ['ha-payment', 'ha-receivePayment', 'ha-receiveQrPayment', 'ha-paymentRequests'];
const MOST_MAIN_ACTIONS = 3;

/** A block for each topic that has entries. The three things done most are marked, for the theme to bring forward. */
export function arrangeMenu(topics: readonly (readonly MenuAction[])[]): HTMLElement[] {
  const entries = topics.flat();
  const main = MAIN_STYLES.flatMap((style) =>
    entries.filter(({ element }) => element.classList.contains(style)),
  );
  for (const entry of main.slice(0, MOST_MAIN_ACTIONS)) entry.addStyleName('mainAction');
  return topics.filter((topic) => topic.length > 0).map((topic) => createBlock('menuTopic', ...topic));
}
