import { Configuration } from '@/client/utils/store/Configuration';
import { host } from '@/host/HostLibrary';
import type { TokenData } from './cardSteps';

/** The card that started the payment. It's returned only once, or the home page would repeat the payment. */
export function takeCardStart(): TokenData | null {
  const card = host.cardStart ? Configuration.cardStartData : null;
  Configuration.cardStartData = null;
  host.cardStart = false;
  return card;
}
