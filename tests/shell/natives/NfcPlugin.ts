import type { Card, PretendCardReader } from '../../../demo/phone/PretendCardReader';
import { Channel } from '../Channel';

/** phonegap-nfc */
export class NfcPlugin {
  private readonly tags = new Channel();
  /** The card for which Android started the application. */
  private startCard: Card | undefined;

  constructor(private readonly reader: PretendCardReader) {}

  channel(): Channel {
    return this.tags;
  }

  registerNdefFormatable(): void {
    if (!this.reader.isOn) throw 'NFC_DISABLED';
  }

  /** The plugin's script calls this soon after the device is ready. */
  init(): void {
    if (this.startCard) this.hold(this.startCard);
    this.startCard = undefined;
  }

  hold(card: Card): void {
    this.reader.hold(card);
    this.tags.send({ type: 'ndef-formatable', tag: { id: card.id } });
  }

  /** Pretends that the next start of the application is caused by holding this card to the phone. */
  startBy(card: Card): void {
    this.startCard = card;
  }
}
