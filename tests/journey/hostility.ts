import type { App } from './App';

/** Matches the names of properties that hold text typed by somebody, in the responses of the server. */
const WRITTEN =
  /^(name|username|email|display|shortDisplay|\w+Display|description|subject|body|\w*[cC]omments|reply|remarks|message|question|answer|stringValue|addressLine\d|street|complement|city|neighborhood|region|keywords|productNumber|\w+PrincipalValue|\w+Name(?<!internalName|InternalName))$/;

/** Markup that runs a script, also from within an attribute. Short, since lists cut long texts. */
export const MARKUP = `"'><img src=x onerror=reportProblem('ran')>`;

/** From now on, every text in the server's responses that somebody typed ends with `addition`. */
export async function addToWrittenTexts({ page }: App, addition: string): Promise<void> {
  await page.route(/\/api\/(?!push|images|files)/, async (route) => {
    const response = await route.fetch().catch(() => null);
    if (!response) return route.abort();
    if (!response.headers()['content-type']?.includes('json')) return route.fulfill({ response });
    const json = JSON.parse(await response.text(), function (this: object, key, value) {
      // The description of a password's rules isn't typed by members: it is the administration's markup.
      const isWritten = WRITTEN.test(key) && !(key === 'description' && 'mode' in this);
      return isWritten && typeof value === 'string' ? `${value} ${addition}` : value;
    });
    await route.fulfill({ response, json });
  });
}

/** Everything that the page still holds in memory after a garbage collection, as text. */
export async function readMemory({ page }: App): Promise<string> {
  // The browser remembers the last text that a regular expression searched, once for the page and once for the test
  // driver. Both could hold what the test looks for, so search another text.
  await page.evaluate(() => /./.test('-'));
  await page.getByText(/login$/i).count();
  const session = await page.context().newCDPSession(page);
  const chunks: string[] = [];
  session.on('HeapProfiler.addHeapSnapshotChunk', ({ chunk }) => chunks.push(chunk));
  await session.send('HeapProfiler.takeHeapSnapshot');
  await session.detach();
  return chunks.join('');
}
