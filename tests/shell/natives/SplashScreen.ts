/** Part of both runtimes. The shell's setting keeps it until the application hides it. */
export class SplashScreen {
  isShown = true;

  hide(): void {
    this.isShown = false;
  }
}
