/*
 * Gathers the host's functions in one flat object, under the names that callers use. Whole groups
 * are spread first and single functions follow, so of two equal names the later one wins without
 * any error. Adding an export to a spread module therefore also offers it to callers, and renaming
 * one takes the old name away from them.
 */
import { deviceFunctions } from './device/deviceFunctions';
import { loadFileContent, packageAddress } from './files';
import { hmacSha256 } from './hashes';
import * as languages from './languages';
import * as deepLinks from './links/deepLinks';
import * as links from './links/links';
import * as waitingLink from './links/waitingLink';
import * as logging from './logging';
import * as platform from './platform';
import * as push from './push';
import { reloadIfReplaced } from './reloadIfReplaced';
import { hideKeyBoard, onHideKeyBoard } from './screen/keyboard';
import { applyScaleFactor } from './screen/scaledSizes';
import * as scaleFactor from './screen/scaleFactor';
import * as screen from './screen/screen';
import * as scrolling from './screen/scrolling';
import * as scripts from './scripts';
import { hasConnection, hideSplashScreen, reloadApp } from './shell';
import * as startUp from './startUp';
import * as storage from './storage';
import * as styles from './styles';
import * as theme from './theme';
import * as utilities from './utilities';

/** The functions that the core, server content, language bundles and plugins call by name. */
export const functions = {
  ...deepLinks,
  ...deviceFunctions,
  ...languages,
  ...links,
  ...logging,
  ...platform,
  ...push,
  ...scaleFactor,
  ...screen,
  ...scripts,
  ...scrolling,
  ...startUp,
  ...storage,
  ...styles,
  ...theme,
  ...utilities,
  ...waitingLink,
  applyScaleFactor,
  hasConnection,
  hideKeyBoard,
  hideSplashScreen,
  hmacSha256,
  loadFileContent,
  onHideKeyBoard,
  packageAddress,
  reloadApp,
  reloadIfReplaced,
};

/**
 * Derived from the object, so the type follows each change of a module without a second list.
 */
export type HostFunctions = typeof functions;
