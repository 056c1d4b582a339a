import type { Platform } from '../../demo/phone/PretendFileSystem';

/** A response of the native side. Bytes are encoded as base64. */
export interface Answer {
  readonly callbackId: string;
  readonly isDone: boolean;
  readonly values: readonly unknown[];
  readonly staysOpen: boolean;
}

declare const running: Set<unknown>;
declare function callNative(
  service: string,
  action: string,
  callbackId: string,
  values: string,
): Promise<void>;
declare const cordova: {
  require(name: 'cordova/exec'): {
    nativeCallback(callbackId: string, status: number, message: unknown, staysOpen: boolean): void;
  };
  exec(
    done: (value: unknown) => void,
    failed: (error: unknown) => void,
    service: string,
    action: string,
    values: unknown[],
  ): void;
  require(name: 'cordova/base64'): { toArrayBuffer(base64: string): ArrayBuffer };
  callbackFromNative(
    callbackId: string,
    isDone: boolean,
    status: number,
    values: readonly unknown[],
    staysOpen: boolean,
  ): void;
};

interface Callback {
  success(value: unknown): void;
  error(error: unknown): void;
}

/** Runs in each page before the page's own scripts, and defines the functions that "cordova.js" calls. */
export function connectBridge(platform: Platform): void {
  if (window !== top) return;
  const call = async (...values: Parameters<typeof callNative>) => {
    const answered = callNative(...values);
    running.add(answered);
    await answered;
    running.delete(answered);
  };
  // The script of this plugin isn't published, so this object takes its place: it passes each call to the native side.
  const mobilePlugin = new Proxy(
    {},
    {
      get:
        (_, action) =>
        (...given: unknown[]) => {
          const callback = given.find((value) => (value as Callback | null)?.success) as Callback | undefined;
          cordova.exec(
            (value) => callback?.success(value),
            (error) => callback?.error(error),
            'MobilePlugin',
            String(action),
            given.filter((value) => value !== callback),
          );
        },
    },
  );
  Object.assign(window, { mobilePlugin });
  if (platform === 'ios') {
    const postMessage = ([callbackId, service, action, values]: [string, string, string, unknown[]]) =>
      void call(service, action, callbackId, JSON.stringify(values));
    Object.assign(window, { webkit: { messageHandlers: { cordova: { postMessage } } } });
  } else {
    Object.assign(window, {
      // On Android, "cordova.js" calls `prompt` to get the secret that it passes to `exec`.
      prompt: () => '1',
      _cordovaNative: {
        exec(_secret: number, service: string, action: string, callbackId: string, values: string) {
          call(service, action, callbackId, values);
          return '';
        },
      },
    });
  }
}

/**
 * Runs in the page, and passes a response to the plugin's callback. An error of the callback is thrown in the page, as
 * on a phone, and not in the test.
 */
export function answerPage({ callbackId, isDone, values, staysOpen }: Answer): void {
  const status = isDone ? 1 : 9;
  const isBytes = (value: unknown): value is { data: string } =>
    (value as { CDVType?: string } | null)?.CDVType === 'ArrayBuffer';
  setTimeout(() => {
    if ('_cordovaNative' in window) {
      const decoded = values.map((value) =>
        isBytes(value) ? cordova.require('cordova/base64').toArrayBuffer(value.data) : value,
      );
      cordova.callbackFromNative(callbackId, isDone, status, decoded, staysOpen);
    } else {
      const message = values.length > 1 ? { CDVType: 'MultiPart', messages: values } : values[0];
      cordova.require('cordova/exec').nativeCallback(callbackId, status, message, staysOpen);
    }
  });
}
