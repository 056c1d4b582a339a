import { state } from '@/host/state';
import { getLocalStorage } from '@/host/storage';
import { writeCss } from '@/host/styles';

const STEP = 0.05;

/**
 * Rounds half up. The exponent in the text moves the point exactly, whereas 1.005 * 100 gives a little less than 100.5.
 */
export function round(num: number, decimalPlaces: number): number {
  return Number(`${Math.round(Number(`${num}e${decimalPlaces}`))}e-${decimalPlaces}`);
}

/** The smallest scale factor that isn't below the text zoom of the phone's settings. */
function factorOf(textZoom: string | number): number {
  const zoom = Number(textZoom) / 100;
  let factor = state.MIN_SCALE_FACTOR;
  while (factor < zoom && factor < state.MAX_SCALE_FACTOR) factor = round(factor + STEP, 2);
  return factor;
}

function writeFactor(chosen: number | string | null | undefined): void {
  const value = Number.parseFloat(String(chosen || getLocalStorage().getItem('currentScaleFactor')));
  // Anything but a number would make all sizes of the theme invalid.
  const factor = Number.isFinite(value) ? value : state.DEFAULT_SCALE_FACTOR;
  writeCss(`:root { --factor: ${factor.toFixed(2)}; }`, 'scaleFactor', true);
}

/** Applies the given factor, or the one that the user chose, or the phone's own. */
export function setCurrentScaleFactor(
  scaleFactor?: number | string | null,
  onFinish?: (() => void) | null,
): void {
  const write = () => {
    writeFactor(scaleFactor);
    onFinish?.();
  };
  if (!state.mobilePlugin) {
    write();
    return;
  }
  state.mobilePlugin.getTextZoom({
    success(textZoom) {
      state.DEFAULT_SCALE_FACTOR = factorOf(textZoom);
      write();
    },
    error: write,
  });
}
