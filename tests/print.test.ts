/*
 * Prints a receipt that carries scripts through the page's own `printPDF`, and checks what reached
 * the printer, that no script ran, and that the frame is gone afterwards.
 */
import { expect, test } from 'vitest';
import { journey } from './journey';

const { demonstrate, open } = journey();

const RECEIPT = `<h1>Receipt</h1><img src="x:" onerror="parent.ran = true"><script>parent.ran = true</script>`;

test('a browser prints a receipt without running scripts in it, and keeps no copy of it', async () => {
  const page = await open((await demonstrate()).address);
  await page.waitForFunction('document.body && typeof printPDF === "function"');
  // The frame's `onload` is wrapped before it fires, so that `print` inside the frame records the
  // text instead of opening a dialog.
  const outcome = await page.evaluate(`new Promise((resolve, reject) => {
    const printed = [];
    printPDF(${JSON.stringify(RECEIPT).replace('</', '<\\/')}, 'receipt', {
      success: () => resolve({ printed, ran: 'ran' in window }),
      error: reject,
    });
    const frame = document.querySelector('iframe[sandbox]');
    const print = frame.onload;
    frame.onload = () => {
      frame.contentWindow.print = () => printed.push(frame.contentDocument.body.textContent);
      print();
    };
  })`);
  // The script's source counts as text content, so it appears here without having run.
  expect(outcome).toEqual({ printed: ['Receiptparent.ran = true'], ran: false });
  await page.mouse.click(5, 300);
  expect(await page.locator('iframe').count()).toBe(0);
});
