import { BaseImagePanel, type ImagePanelOptions } from './BaseImagePanel';

export class ImagePanel extends BaseImagePanel {
  constructor(options: ImagePanelOptions) {
    super(options, { panel: 'imagePanel', holder: 'iconBoxIcon' });
  }
}
