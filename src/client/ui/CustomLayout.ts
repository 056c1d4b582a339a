/** What a page changes around itself while it is shown. */
export interface CustomLayout {
  /** Each adds the class "mainContainer-<style>" to the main container. */
  readonly containerStyles?: readonly string[];
  /** The address of a picture behind the page and the top bar. */
  readonly backgroundImage?: string | null;
  /** Each adds the class "topPanel-<style>" to the top bar. */
  readonly topBarStyles?: readonly string[];
}
