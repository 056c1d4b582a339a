type Receive = (...values: unknown[]) => void;

/** Returned by a plugin's native action that calls its callback in the page again and again, not just once. */
export class Channel {
  private receive: Receive | undefined;

  /** @param onOpen runs when the page starts to listen, and so again after each reload */
  constructor(private readonly onOpen: (channel: Channel) => void = () => {}) {}

  get isOpen(): boolean {
    return this.receive !== undefined;
  }

  open(receive: Receive): void {
    this.receive = receive;
    this.onOpen(this);
  }

  close(): void {
    this.receive = undefined;
  }

  /** Values that are sent while the page doesn't listen are lost. */
  send(...values: unknown[]): void {
    this.receive?.(...values);
  }
}
