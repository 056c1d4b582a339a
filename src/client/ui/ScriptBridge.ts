import { host } from '@/host/HostLibrary';

/** What pages do with the scroller beyond the host library's own functions. */
export const ScriptBridge = {
  /** The page has no list that goes on at its end. */
  clearPullUpAction(): void {
    host.pullUpAction = () => {};
  },
};
