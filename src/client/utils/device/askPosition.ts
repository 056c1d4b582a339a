import { ErrorCode } from '@/rest/model/errors/ErrorCode';
import type { GeographicalCoordinate } from '@/rest/model/users/Address';
import { DeviceHelper } from './DeviceHelper';

/** How long to wait for the phone's position, in ms. The phone itself gives up earlier, if it responds at all. */
const LONGEST_SEARCH = 45_000;

/** Asks for the phone's position. Rejects with the error's code as text. */
export async function askPosition(): Promise<GeographicalCoordinate> {
  const answer = await new Promise<string>((onSuccess, onFailure) => {
    setTimeout(() => onFailure(String(ErrorCode.GPS_TIMEOUT)), LONGEST_SEARCH);
    DeviceHelper.getCurrentPosition({ onSuccess, onFailure });
  });
  return JSON.parse(answer);
}
