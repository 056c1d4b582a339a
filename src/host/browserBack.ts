/**
 * How many entries the application adds to the browser's history. It stays on the last one. The other catches a second press
 * of Back that comes before the application has returned from the first.
 */
const OWN_ENTRIES = 2;

/** 0 on the entry on which the application was opened. The browser keeps the state of an entry, also across a reload. */
const getPosition = (): number => history.state?.position ?? 0;

/** The position to which the application returns, and the one where the browser was last. */
let [home, last] = [0, 0];

/**
 * Makes a browser's Back do what a phone's back button does, in place of ending the session: Back leads to an entry below
 * the last one, and the application returns from there.
 */
export function followBrowserBack(): void {
  home = last = getPosition();
  for (const type of ['click', 'keydown']) addEventListener(type, addEntry, true);
  addEventListener('popstate', () => {
    const position = getPosition();
    const isBack = position < last;
    last = position;
    // Before the core has started, nobody cancels the event.
    if (isBack && document.dispatchEvent(new Event('backbutton', { cancelable: true }))) leaveApplication();
    if (position < home) history.go(home - position);
  });
}

/** Opens the page from which the user came, such as the bank's own site. */
export function leaveApplication(): void {
  home = 0;
  history.go(-getPosition() - 1);
}

/**
 * Adds one entry for each tap or key, because browsers pass over those on which the user did nothing. This also brings the
 * application back up if the browser has lost a return.
 */
function addEntry(): void {
  if (navigator.userActivation?.isActive === false) return;
  const position = getPosition();
  home = last = Math.min(position + 1, OWN_ENTRIES);
  if (position < home) history.pushState({ position: home }, '');
}
