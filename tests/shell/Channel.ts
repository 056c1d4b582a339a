type Receive = (...values: unknown[]) => void;

/** An action that returns one goes on answering: its callback in the page stays. */
export class Channel {
  private receive: Receive | undefined;

  /** @param onOpen runs when the page listens, and again after each reload */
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

  /** What comes while nobody listens is lost. */
  send(...values: unknown[]): void {
    this.receive?.(...values);
  }
}
