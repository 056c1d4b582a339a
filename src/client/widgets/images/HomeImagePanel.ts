/*
 * Supplies the class names for the parts that the base class builds, and adds no behaviour.
 */
import { BaseImagePanel, type ImagePanelOptions } from './BaseImagePanel';

/** The head of the home page. */
export class HomeImagePanel extends BaseImagePanel {
  constructor(options: ImagePanelOptions) {
    super(options, {
      panel: 'inputButton',
      holder: 'inputButtonIcon',
      title: 'title',
      subtitle: 'subtitle',
    });
  }
}
