import { MAPS_KEY, TOWN_NAME } from '../../../maps/townPlan';
import type { Feature } from '../../Feature';
import { json } from '../../http/Reply';
import { Dice } from '../../town/Dice';
import { TOWN_CENTRE } from '../../town/people';

/** The town's postal codes. */
const ZIP = /\b74[12]\d\b/;

/** Sends the application the key of the maps service, and finds addresses for the pretended service in `demo/maps`. */
export const maps: Feature = ({ members, views }, routes) => {
  const key = () => ({ mapBrowserApiKey: MAPS_KEY });
  views.guestData.add(key);
  views.userData.add(key);

  // Finds every address in the town, always at the same place, and no address elsewhere.
  routes.site('GET /demo/geocode', (_, { request }) => {
    const address = (request.query.get('address') ?? '').toLowerCase();
    if (!address.includes(TOWN_NAME.toLowerCase()) && !ZIP.test(address)) return json(null);
    const [line = ''] = address.split(', ');
    const known = members.all
      .flatMap(({ addresses }) => addresses)
      .find(({ addressLine1, location }) => location && addressLine1?.toLowerCase() === line);
    const dice = new Dice(line);
    const near = (degrees: number) => Number((degrees + dice.between(-120, 120) / 10_000).toFixed(4));
    return json(
      known?.location ?? { latitude: near(TOWN_CENTRE.latitude), longitude: near(TOWN_CENTRE.longitude) },
    );
  });
};
