/** cordova-plugin-inappbrowser */
export class InAppBrowser {
  /** The addresses that were opened in the phone's own browser. */
  readonly opened: string[] = [];

  open(url: string, target: string): string {
    if (target !== '_system') throw new Error(`No page of the application opens ${url} in ${target}`);
    this.opened.push(url);
    return '';
  }
}
