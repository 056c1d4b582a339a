import { Application } from '@/client/utils/device/Application';
import { getLead } from '@/client/utils/device/uptime';
import { DateHelper } from '@/client/utils/format/DateHelper';
import { Actor } from '@/client/utils/store/Actor';
import { Configuration } from '@/client/utils/store/Configuration';
import { MobileApi } from '@/rest/api/common/MobileApi';
import { isAnswered } from '@/rest/model/errors/exceptions';

const SECOND = 1000;
const MINUTE = 60 * SECOND;
const HOUR = 60 * MINUTE;

/** Within this time after the full hour, each till asks at a moment of its own. */
const SPREAD = 5 * MINUTE;

let timer: ReturnType<typeof setTimeout> | undefined;
let lead = 0;
let loadData: () => Promise<void>;

/** Whether the device has slept, or its clock was corrected, since the server was last asked. */
const hasJumped = () => Math.abs(getLead() - lead) > SECOND;

Application.addActivityHandler('resume', () => {
  if (timer !== undefined && hasJumped()) void askForTime();
});

/**
 * For tills, which run for months without loading other data: asks for the server's time after each full hour, when it may
 * have changed to or from summer time, and after the device has slept or its clock was corrected.
 * @param loadAgain loads the till's data when the response shows that the server was updated
 */
export function followServerClock(loadAgain: () => Promise<void>): void {
  loadData = loadAgain;
  lead = getLead();
  askAfterFullHour();
}

function askAfterFullHour(): void {
  const { minute, second } = DateHelper.getCurrentDateTime();
  askIn(HOUR - minute * MINUTE - second * SECOND + SECOND + Math.random() * SPREAD);
}

/**
 * Looks at the clock each minute meanwhile: a browser doesn't tell when its computer has slept. The minutes aren't
 * counted, because a browser also delays the timers of a page in the background.
 */
function askIn(delay: number): void {
  clearTimeout(timer);
  const due = performance.now() + delay;
  const next = () => {
    const rest = due - performance.now();
    if (rest > 0 && !hasJumped()) askIn(rest);
    else void askForTime();
  };
  timer = setTimeout(next, Math.min(delay, MINUTE));
}

/** Resolves to the version of the server. */
export async function updateServerTime(): Promise<string | undefined> {
  const asker = Actor.current;
  const fields = ['currentClientTime', 'tesmarVersion'];
  const { currentClientTime, tesmarVersion } = await MobileApi.getMobileDataForUser({ fields });
  if (asker.isHere()) Configuration.setServerTime(currentClientTime);
  return tesmarVersion;
}

async function askForTime(): Promise<void> {
  const till = Actor.current;
  if (till.kind !== 'till') return;
  lead = getLead();
  try {
    const version = await updateServerTime();
    if (version && version !== Configuration.getServerVersion() && till.isHere()) await loadData();
    // What the clock did while the answer was on its way counts, too.
    askAfterFullHour();
  } catch (error) {
    askIn(isAnswered(error) ? HOUR : MINUTE);
  }
}
