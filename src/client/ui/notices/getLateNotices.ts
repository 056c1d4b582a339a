import type { Subject } from '@/client/utils/Subject';
import { type Notices, shell } from '@/client/utils/shell';

const SHOWN: readonly PropertyKey[] = ['showError', 'showInfo', 'showWarning'] satisfies (keyof Notices)[];

/**
 * Shows notices on the current page or, while another page is opening, on that page.
 * @param subject what the notices are about, because that page is about something else
 */
export function getLateNotices(subject?: Subject | null): Notices {
  const { notices } = shell();
  const late: Notices = new Proxy(notices, {
    get(_, name) {
      // The user has left, so the page that the notice was to wait for doesn't open.
      if (name === 'deferToNextPage') return () => late;
      const method = Reflect.get(notices, name).bind(notices);
      if (!SHOWN.includes(name)) return method;
      return (...text: unknown[]) => {
        notices.about(subject, () => {
          if (shell().navigation.switching) notices.deferToNextPage();
          method(...text);
        });
        return late;
      };
    },
  });
  return late;
}
