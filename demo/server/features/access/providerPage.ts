/*
 * Builds the account chooser of the identity provider by handing a title, a heading and one
 * formatted entry per person to drawChoicePage.
 */
import { Html } from '@/utils/Html';
import { drawChoicePage } from '../outside/drawChoicePage';

export const PROVIDER_MARK = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 24 24">
  <rect width="24" height="24" rx="7" fill="#6D4AD6"/><circle cx="12" cy="9.500" r="3.500" fill="#FFF"/>
  <path d="M5.500 19a6.500 5 0 0 1 13 0z" fill="#FFF"/></svg>`;

/** The sign-in page of the pretend identity provider. */
export function drawProviderPage(title: string, people: readonly { name: string; email?: string }[]): string {
  // The replacement text for the e-mail address appears when the property is undefined; an empty
  // string would be shown as it is.
  return drawChoicePage(
    title,
    Html.format`<img src="/town-pass/mark.svg" width="56" alt=""><h1>${title}</h1><p>Choose an account</p>`,
    people.map(({ name, email = 'shares no e-mail address' }) => Html.format`<b>${name}</b><br>${email}`),
  );
}
