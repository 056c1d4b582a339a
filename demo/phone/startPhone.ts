import { PretendPhone } from './PretendPhone';

/** For module tests: the tested code then runs as if on this phone. */
export function startPhone(
  ...[platform, memory, options]: ConstructorParameters<typeof PretendPhone>
): PretendPhone {
  const phone = new PretendPhone(platform, memory, options);
  phone.disguise();
  phone.connect();
  Object.assign(window, { isMobile: true });
  return phone;
}
