import { fileURLToPath } from 'node:url';
import { Demonstration } from './Demonstration';

const folder = (name: string) => fileURLToPath(new URL(name, import.meta.url));
const port = Number(process.env.PORT) || 8080;

try {
  const { address } = await Demonstration.start({ www: folder('../www'), demo: folder('.'), port });
  console.log(`The application runs at ${address} (log in as demo, password 1234).`);
  console.log(`With a pretend phone: ${address}/?phone=android or ${address}/?phone=ios`);
} catch (error) {
  const busy = (error as NodeJS.ErrnoException).code === 'EADDRINUSE';
  console.error(busy ? `Port ${port} is taken. Choose another one: PORT=8090 npm start` : error);
  process.exit(1);
}
