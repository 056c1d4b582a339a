import { PretendPhone } from './PretendPhone';

/** Starts a pretended phone for a module test. The tested code then runs as on a real phone. */
export function startPhone(
  ...[platform, memory, options]: ConstructorParameters<typeof PretendPhone>
): PretendPhone {
  const phone = new PretendPhone(platform, memory, options);
  phone.disguise();
  phone.connect();
  Object.assign(window, { isMobile: true });
  return phone;
}
