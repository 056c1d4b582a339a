import type { AppCompatibility } from '@/client/model/AppCompatibility';
import { Configuration } from '@/client/utils/store/Configuration';
import { CompatibilityRequest } from './CompatibilityRequest';

let running: { readonly server: string | null; readonly level: Promise<AppCompatibility> } | null = null;

/** Whether this version of the application works with the server. Reuses a request that is still in flight. */
export function checkCompatibility(): Promise<AppCompatibility> {
  const server = Configuration.getRootUrl();
  if (running?.server === server) return running.level;
  const level = new Promise<AppCompatibility>((resolve) => CompatibilityRequest.send(resolve)).then(
    (answer) => {
      if (running?.level === level) running = null;
      if (Configuration.getRootUrl() === server) Configuration.compatibility = answer;
      return answer;
    },
  );
  running = { server, level };
  return level;
}
