import jsQR from 'jsqr';

/** The channel over which pretend phones, in tabs of one browser, scan the codes that the others show. */
const CHANNEL = 'pretendPhones';

/** How long the other tabs have to answer, in ms. */
const PATIENCE = 5000;

/** The width and height of the camera's picture, in px. */
const SIDE = 400;

/**
 * The channel to the other tabs. A channel object doesn't receive the messages that it sends itself: by using one
 * object to ask and to listen, a phone never scans its own screen.
 */
let others: BroadcastChannel | undefined;

export function showCodesToOthers(): void {
  others = new BroadcastChannel(CHANNEL);
  others.onmessage = async ({ data }) => {
    if (typeof data !== 'string') return;
    const answer = new BroadcastChannel(data);
    answer.postMessage(await readShownCodes());
    answer.close();
  };
}

export function findNearbyCodes(onFound: (text: string) => void): void {
  const name = `${CHANNEL}-${Math.random()}`;
  const answers = new BroadcastChannel(name);
  answers.onmessage = ({ data }: MessageEvent<string[]>) => {
    for (const text of data) onFound(text);
  };
  others?.postMessage(name);
  setTimeout(() => answers.close(), PATIENCE);
}

async function readShownCodes(): Promise<string[]> {
  const pictures = [...document.querySelectorAll('img, svg')].filter(isSquare);
  const texts = await Promise.all(pictures.map((picture) => readCode(picture).catch(() => undefined)));
  return texts.flatMap((text) => text || []);
}

function isSquare(picture: Element): boolean {
  const { width, height } = picture.getBoundingClientRect();
  return width > 100 && Math.abs(width - height) < 2;
}

async function readCode(shown: Element): Promise<string | undefined> {
  const picture = shown instanceof HTMLImageElement ? shown : new Image();
  if (picture !== shown) {
    picture.src = `data:image/svg+xml,${encodeURIComponent(new XMLSerializer().serializeToString(shown))}`;
  }
  // Waits for the load event, as `decode()` never finishes in a background tab.
  if (!picture.complete) await new Promise((done) => Object.assign(picture, { onload: done, onerror: done }));
  const canvas = new OffscreenCanvas(SIDE, SIDE).getContext('2d');
  canvas?.drawImage(picture, 0, 0, SIDE, SIDE);
  return (canvas && jsQR(canvas.getImageData(0, 0, SIDE, SIDE).data, SIDE, SIDE))?.data;
}
