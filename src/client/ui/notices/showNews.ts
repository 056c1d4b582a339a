import { shell } from '@/client/utils/shell';

/** Shows a notice on the current page or, while another page is opening, on that page. */
export function showNews(text: string): void {
  const { navigation, notices } = shell();
  if (navigation.switching) notices.deferToNextPage();
  notices.showInfo(text);
}
