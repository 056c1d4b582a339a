/** A listener of the phone's life cycle, to be removed by who added it. */
export interface ActivityHandlerRegistration {
  removeHandler(): void;
}

export const Application = {
  /** The shell raises "pause" when the application goes to the background and "resume" when it comes back. */
  addActivityHandler(event: 'pause' | 'resume', handler: () => void): ActivityHandlerRegistration {
    const listener = () => handler();
    document.addEventListener(event, listener);
    return { removeHandler: () => document.removeEventListener(event, listener) };
  },
};
