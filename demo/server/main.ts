/*
 * Starts the demonstration with settings from environment variables, then prints its address and
 * the messages that the bank's outbox reports; if the start fails, it prints the reason and exits
 * with code 1.
 */
import { fileURLToPath } from 'node:url';
import { Demonstration } from './Demonstration';

const folder = (name: string) => fileURLToPath(new URL(name, import.meta.url));
const { PORT, DEMO_HOST, DEMO_ADDRESS, DEMO_VERSION, DEMO_WIZARD } = process.env;
/**
 * A missing, non-numeric or zero PORT gives 8080, because NaN and 0 are falsy.
 */
const port = Number(PORT) || 8080;

try {
  // An empty DEMO_VERSION adds no key to the settings; any non-empty DEMO_WIZARD, even "false",
  // turns the wizard on.
  const { address, bank } = await Demonstration.start({
    www: folder('../www'),
    demo: folder('.'),
    port,
    host: DEMO_HOST || undefined,
    address: DEMO_ADDRESS || undefined,
    settings: { ...(DEMO_VERSION && { tesmarVersion: DEMO_VERSION }), registrationWizard: !!DEMO_WIZARD },
  });
  bank.outbox.onSent = ({ medium, to, text }) => console.log(`[${medium} to ${to}] ${text}`);
  console.log(`The application runs at ${address} (log in as demo, password 1234).`);
  console.log(`With a pretend phone: ${address}/?phone=android or ${address}/?phone=ios`);
  console.log(`The bank passes for version ${bank.settings.tesmarVersion}. Its mails and codes appear here.`);
} catch (error) {
  const busy = (error as NodeJS.ErrnoException).code === 'EADDRINUSE';
  console.error(busy ? `Port ${port} is taken. Choose another one by the variable PORT.` : error);
  process.exit(1);
}
