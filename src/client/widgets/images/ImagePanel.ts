import { formatter } from '@/client/utils/format/MobileFormatter';
import type { User } from '@/rest/model/users/User';
import { BaseImagePanel, type ImagePanelOptions } from './BaseImagePanel';

export class ImagePanel extends BaseImagePanel {
  constructor(options: ImagePanelOptions) {
    super(options, { panel: 'imagePanel', holder: 'iconBoxIcon' });
  }

  static ofUser(user: User): ImagePanel {
    const format = formatter();
    return new ImagePanel({
      name: format.formatDisplayName(user),
      image: user.image ?? null,
      icon: format.formatInitial(user),
    });
  }
}
