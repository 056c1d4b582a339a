/** What the platform's administration of the demonstration bank wrote. */
export const HEADER = '<p style="margin: 0"><b>Riverside Community Bank</b></p>';

export const FOOTER = '<p style="margin: 0">Riverside Community Bank · Demonstration</p>';

export const WELCOME_PAGE = `
<div style="text-align: center">
  <h2>Banking among neighbours</h2>
  <p>Pay friends and shops, share your time, and see every cent at a glance.</p>
</div>`;

/**
 * Sent to logged-in users under two names, mobileHelp and posHelp. Its stamp is a hash of the
 * text, so an edit reaches devices by itself.
 */
export const MOBILE_HELP = `
<h3>Welcome!</h3>
<p>Tap an action on the home page to begin. Your accounts, payments and messages are always one tap away.</p>`;
