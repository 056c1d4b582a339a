/** Removes a listener that was added for the application's life cycle. */
export interface ActivityHandlerRegistration {
  removeHandler(): void;
}

export const Application = {
  /**
   * The shell raises "pause" when the application goes to the background, "resume" when it comes back, and "online" when
   * the phone has a connection again.
   */
  addActivityHandler(event: 'pause' | 'resume' | 'online', handler: () => void): ActivityHandlerRegistration {
    let isAdded = false;
    const listener = () => isAdded && handler();
    // If Android ended the application while the camera was open, the shell calls each new listener at once, while
    // `addEventListener` still runs. That call is ignored.
    document.addEventListener(event, listener);
    isAdded = true;
    return { removeHandler: () => document.removeEventListener(event, listener) };
  },
};
