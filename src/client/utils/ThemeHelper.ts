import { host } from '@/host/HostLibrary';
import type { Theme } from '@/rest/model/common/MobileData';
import { isBlank } from '@/utils/MobileUtils';
import { ScriptBridge } from './ScriptBridge';

/** Applies the theme that the server sends, and loads images in advance. */
export const ThemeHelper = {
  /** The server sends either the finished style sheet or its Less sources, which take a while to compile. */
  async applyTheme({ content = '', definitions, advancedDefinitions, customStyle }: Theme): Promise<void> {
    if (isBlank(content)) await ScriptBridge.compileLess(definitions, advancedDefinitions, customStyle);
    else ScriptBridge.writeCss(content, host.STYLE_ID, true);
  },

  /** Loads an image in advance, so that it appears at once when it is needed. */
  preloadImage(url: string, onFinish: (loaded: boolean) => void): void {
    const image = new Image();
    image.onload = () => onFinish(true);
    image.onerror = () => onFinish(false);
    image.src = url;
  },
};
