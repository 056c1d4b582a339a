/** Part of both runtimes. The shell is configured to show it until the application hides it. */
export class SplashScreen {
  isShown = true;

  hide(): void {
    this.isShown = false;
  }
}
