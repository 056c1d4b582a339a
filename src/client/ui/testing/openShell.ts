import '@/host/library';
import { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { Session } from '@/client/model/Session';
import { installShell, type Navigator, type Shell, shell } from '@/client/utils/shell';
import { Configuration } from '@/client/utils/store/Configuration';
import type { HostLibrary } from '@/host/HostLibrary';
import { restSettings } from '@/rest/restHooks';
import { createShell } from '../createShell';
import { MainLayout } from '../MainLayout';
import type { Navigation } from '../Navigation';
import { registerPage } from '../pageFactory';
import { PlainPage } from './PlainPage';

export interface OpenShell {
  readonly layout: MainLayout;
  readonly navigation: Navigation;
  /** The errors that reached the error handler. */
  readonly errors: unknown[];
}

/**
 * For module tests: the real layout and navigation in an empty document, in a browser without anything stored. Every
 * anchor opens a `PlainPage` until the test registers another page; with `vi.useFakeTimers()`, `vi.runAllTimers()`
 * shows the opened page.
 */
export function openShell(parts: Partial<Shell> = {}): OpenShell {
  localStorage.clear();
  document.body.replaceChildren();
  Object.assign(window, { isMobile: false, options: {}, log() {} } satisfies Partial<HostLibrary>);
  Object.assign(restSettings, Configuration);
  Session.data = null;
  registerPage(() => PlainPage, ...Object.values(MobilePageAnchor));
  const layout = new MainLayout();
  const errors: unknown[] = [];
  const handleError = (error: unknown) => {
    errors.push(error);
    layout.endPageLoad(true);
  };
  installShell(() => ({ ...createShell(), handleError, ...parts }));
  const navigation: Navigator = shell().navigation;
  return { layout, navigation: navigation as Navigation, errors };
}
