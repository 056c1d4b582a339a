/*
 * Holds the texts of the demonstration's menu pages and the list that describes them. A page
 * either carries its own content, which the server returns by the page's id, or points to an
 * address, as the events page does with the site defined here.
 */
import { Icon } from '@/client/model/Icon';
import type { MobilePage } from '@/rest/model/common/MobileData';

/**
 * An HTML fragment, unlike the events site, which is a whole document with its own head and style.
 */
const ABOUT = `
<h2>A bank that belongs to its town</h2>
<p>Riverside Community Bank was founded by forty neighbours and one bakery. What you spend here stays here, and every
member has one vote.</p>
<h3>What it costs</h3>
<table style="width: 100%">
  <tr><td>Membership</td><th style="text-align: right">Free</th></tr>
  <tr><td>Paying neighbours and shops</td><th style="text-align: right">Free</th></tr>
  <tr><td>Giving and taking time</td><th style="text-align: right">Free</th></tr>
</table>
<h3>Come and see us</h3>
<p>1 Mill Lane, Monday to Friday from nine to five.<br>Or call <a href="tel:+15550142">555 0142</a>.</p>
<p><a href="tesmar://help">How the application works</a></p>`;

/** A separate web site, which the application shows in a frame. */
export const EVENTS_SITE = `<!doctype html>
<html lang="en">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>Town events</title>
<body style="margin: 20px 16px; font: 16px/1.5 system-ui, sans-serif; color: #242424">
<h2 style="margin: 0">This week in Riverside</h2>
<p><b>Wednesday, 18:00</b><br>Repair café in the old mill</p>
<p><b>Friday, 20:00</b><br>Choir concert at the quay</p>
<p><b>Saturday, 9:00</b><br>Farmers' market, and yoga in the park</p>
</body>
</html>`;

/**
 * `page` is what the application receives with the user data; `content` stays out of that and is
 * sent when the page is opened. The content is looked up by `page.id`, so ids must be unique.
 */
export interface ContentPage {
  readonly page: MobilePage;
  readonly content?: string;
}

/** The pages that the administration added to the menu. An address that begins with "/" is on this server. */
export const PAGES: readonly ContentPage[] = [
  {
    page: { id: '71', internalName: 'about', name: 'About our bank', icon: Icon.INFORMATION },
    content: ABOUT,
  },
  {
    page: {
      id: '72',
      internalName: 'events',
      name: 'Town events',
      icon: Icon.WORLD,
      externalUrl: '/town/events',
    },
  },
];
