import { host } from '@/host/HostLibrary';
import type { Theme } from '@/rest/model/common/MobileData';
import { isBlank } from '@/utils/MobileUtils';
import { ScriptBridge } from './ScriptBridge';

/** The look that the server gives the application. */
export const ThemeHelper = {
  /** The server sends the finished style sheet, or its sources, which take their time to compile. */
  async applyTheme({ content = '', definitions, advancedDefinitions, customStyle }: Theme): Promise<void> {
    if (isBlank(content)) await ScriptBridge.compileLess(definitions, advancedDefinitions, customStyle);
    else ScriptBridge.writeCss(content, host.STYLE_ID, true);
  },

  /** Fetches a picture ahead, so that it shows at once later. */
  preloadImage(url: string, onFinish: (loaded: boolean) => void): void {
    const image = new Image();
    image.onload = () => onFinish(true);
    image.onerror = () => onFinish(false);
    image.src = url;
  },
};
