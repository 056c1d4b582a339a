/** Pretends the native side of cordova-plugin-x-socialsharing. */
export class SocialSharing {
  readonly shared: object[] = [];

  shareWithOptions(options: object): object {
    this.shared.push(options);
    return { completed: true, app: '' };
  }
}
