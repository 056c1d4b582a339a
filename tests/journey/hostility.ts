import type { App } from './App';

/** The members of answers that hold what somebody typed. */
const WRITTEN =
  /^(name|username|email|display|shortDisplay|\w+Display|description|subject|body|\w*[cC]omments|reply|remarks|message|question|answer|stringValue|addressLine\d|street|complement|city|neighborhood|region|keywords|productNumber|\w+PrincipalValue|\w+Name(?<!internalName|InternalName))$/;

/** Short, since lists cut long texts. It breaks out of an attribute too. */
export const MARKUP = `"'><img src=x onerror=reportProblem('ran')>`;

/** From now on every such text in the server's answers ends with this one. */
export async function addToWrittenTexts({ page }: App, addition: string): Promise<void> {
  await page.route(/\/api\/(?!push|images|files)/, async (route) => {
    const response = await route.fetch().catch(() => null);
    if (!response) return route.abort();
    if (!response.headers()['content-type']?.includes('json')) return route.fulfill({ response });
    const json = JSON.parse(await response.text(), function (this: object, key, value) {
      // The rules of a password are the administration's markup.
      const isWritten = WRITTEN.test(key) && !(key === 'description' && 'mode' in this);
      return isWritten && typeof value === 'string' ? `${value} ${addition}` : value;
    });
    await route.fulfill({ response, json });
  });
}

/** All that the page still reaches after a collection of its garbage, as a text. */
export async function readMemory({ page }: App): Promise<string> {
  // The engine keeps the text that it searched last, for the page and for the driver.
  await page.evaluate(() => /./.test('-'));
  await page.getByText(/login$/i).count();
  const session = await page.context().newCDPSession(page);
  const chunks: string[] = [];
  session.on('HeapProfiler.addHeapSnapshotChunk', ({ chunk }) => chunks.push(chunk));
  await session.send('HeapProfiler.takeHeapSnapshot');
  await session.detach();
  return chunks.join('');
}
