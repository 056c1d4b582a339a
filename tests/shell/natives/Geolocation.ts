import { TOWN_CENTRE } from '../../../demo/server/town/people';

/** cordova-plugin-geolocation: on Android it only asks for the permission, and the web view finds the position. */
export class Geolocation {
  isAllowed = true;

  getPermission(): number {
    if (!this.isAllowed) throw 'Illegal access';
    return 33;
  }

  getLocation(): object {
    if (!this.isAllowed) throw { code: 1, message: 'User denied access to location.' };
    return { ...TOWN_CENTRE, timestamp: Date.now() };
  }
}
