import type { App } from './App';

/** The members of responses that hold what somebody typed. */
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
      // The description of a password's rules is markup of the administration.
      const isWritten = WRITTEN.test(key) && !(key === 'description' && 'mode' in this);
      return isWritten && typeof value === 'string' ? `${value} ${addition}` : value;
    });
    await route.fulfill({ response, json });
  });
}

/** Everything that the page still holds in memory after a garbage collection, as text. */
export async function readMemory({ page }: App): Promise<string> {
  // The engine keeps the text that was searched last, both for the page and for the driver: replace it.
  await page.evaluate(() => /./.test('-'));
  await page.getByText(/login$/i).count();
  const session = await page.context().newCDPSession(page);
  const chunks: string[] = [];
  session.on('HeapProfiler.addHeapSnapshotChunk', ({ chunk }) => chunks.push(chunk));
  await session.send('HeapProfiler.takeHeapSnapshot');
  await session.detach();
  return chunks.join('');
}
