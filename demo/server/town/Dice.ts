/** Random numbers that are the same at every start, for the same seed. */
export class Dice {
  private state = 2_166_136_261;

  constructor(seed: string) {
    for (const letter of seed) this.state = Math.imul(this.state ^ letter.charCodeAt(0), 16_777_619);
  }

  /** Both ends included. */
  between(min: number, max: number): number {
    this.state = (this.state + 0x6d2b79f5) | 0;
    let bits = Math.imul(this.state ^ (this.state >>> 15), this.state | 1);
    bits ^= bits + Math.imul(bits ^ (bits >>> 7), bits | 61);
    return min + (((bits ^ (bits >>> 14)) >>> 0) % (max - min + 1));
  }

  pick<T>(choices: readonly T[]): T {
    const choice = choices[this.between(0, choices.length - 1)];
    if (choice === undefined) throw new Error('Nothing to choose from');
    return choice;
  }

  /** A price between two whole amounts, in steps of `step` cents. */
  amount(min: number, max: number, step = 5): string {
    const cents = this.between((min * 100) / step, (max * 100) / step) * step;
    return `${Math.floor(cents / 100)}.${String(cents % 100).padStart(2, '0')}`;
  }
}
