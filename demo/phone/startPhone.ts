import { PretendPhone } from './PretendPhone';

/** For module tests: from here on the module runs on that phone. */
export function startPhone(
  ...[platform, memory, options]: ConstructorParameters<typeof PretendPhone>
): PretendPhone {
  const phone = new PretendPhone(platform, memory, options);
  phone.disguise();
  phone.connect();
  Object.assign(window, { isMobile: true });
  return phone;
}
