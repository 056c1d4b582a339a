/** Built into `cordova-android` and `cordova-ios`. The splash screen is shown until the application hides it. */
export class SplashScreen {
  isShown = true;

  hide(): void {
    this.isShown = false;
  }
}
