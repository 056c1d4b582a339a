/** A listener of the phone's life cycle, to be removed by who added it. */
export interface ActivityHandlerRegistration {
  removeHandler(): void;
}

export const Application = {
  /** The shell raises "pause" when the application goes to the background and "resume" when it comes back. */
  addActivityHandler(event: 'pause' | 'resume', handler: () => void): ActivityHandlerRegistration {
    let isAdded = false;
    const listener = () => isAdded && handler();
    // When Android had ended the application behind the camera, its shell calls each new listener while it's being added.
    document.addEventListener(event, listener);
    isAdded = true;
    return { removeHandler: () => document.removeEventListener(event, listener) };
  },
};
