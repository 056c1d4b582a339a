import { getRootUrl } from './device';
import { backup, getUserIds, noBackup } from './documents';
import { toObject, toText } from './values';

/**
 * Version 2.15.2 kept session tokens, text sizes and the choice of the camera in the entries of the encrypted file. If
 * that can be read only after the start, this runs again by then.
 */
export function moveFormerValues(): void {
  noBackup.change((data) => {
    const tokens = getUserIds(data).flatMap((id) => toText(toObject(data[id])?.lastSessionToken) ?? []);
    if (tokens.length > 0) data.endingSessions = { rootUrl: getRootUrl(), tokens };
    for (const id of getUserIds(data)) {
      const { lastSessionToken: _, scaleFactor, preferFrontCamera, ...entry } = toObject(data[id]) ?? {};
      data[id] = entry;
      backup.change((others) => {
        const settings = toObject(others[id]);
        if (settings && scaleFactor != null) settings.scaleFactor ??= scaleFactor;
        if (settings && preferFrontCamera) settings.preferFrontCamera ??= true;
      });
    }
  });
}
