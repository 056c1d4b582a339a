/** What a page changes around itself while it stands. */
export interface CustomLayout {
  /** Each one gives the main container the style "mainContainer-" and itself. */
  readonly containerStyles?: readonly string[];
  /** The address of a picture behind everything. */
  readonly backgroundImage?: string | null;
  /** Each one gives the top bar the style "topPanel-" and itself. */
  readonly topBarStyles?: readonly string[];
}
