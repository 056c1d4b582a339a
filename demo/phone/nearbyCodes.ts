/** Pretend phones in the tabs of one browser can point their cameras at each other. */
const CHANNEL = 'pretendPhones';

/** How long the other tabs have to answer, in ms. */
const PATIENCE = 300;

export function showCodesToOthers(): void {
  const channel = new BroadcastChannel(CHANNEL);
  channel.onmessage = async ({ data }) => {
    if (typeof data !== 'string') return;
    const answer = new BroadcastChannel(data);
    answer.postMessage(await readShownCodes());
    answer.close();
  };
}

export async function findNearbyCodes(): Promise<string[]> {
  const texts: string[] = [];
  const name = `${CHANNEL}-${Math.random()}`;
  const [question, answers] = [new BroadcastChannel(CHANNEL), new BroadcastChannel(name)];
  answers.onmessage = ({ data }) => texts.push(...data);
  question.postMessage(name);
  await new Promise((done) => setTimeout(done, PATIENCE));
  question.close();
  answers.close();
  return [...new Set(texts)];
}

/** The application's own codes and the demonstration's both bear their text as a label. */
async function readShownCodes(): Promise<string[]> {
  const pictures = await Promise.all([...document.images].filter(isShown).map(readPicture));
  const drawings = [...document.querySelectorAll('svg')].filter(isShown);
  return [...drawings, ...pictures].flatMap(
    (code) => (code?.matches('[shape-rendering]') && code.getAttribute('aria-label')) || [],
  );
}

function isShown(element: Element): boolean {
  return element.getBoundingClientRect().width > 100;
}

async function readPicture({ src }: HTMLImageElement): Promise<Element | null> {
  const response = await fetch(src).catch(() => null);
  if (!response?.headers.get('Content-Type')?.includes('svg')) return null;
  return new DOMParser().parseFromString(await response.text(), 'image/svg+xml').documentElement;
}
