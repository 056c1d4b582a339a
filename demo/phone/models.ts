/*
 * Builds the identity of the pretended phone for a platform and system version, which
 * `PretendPhone` uses for both the browser's user agent and the `device` object.
 */
import type { DeviceInformation } from '@/host/HostLibrary';
import type { Platform } from './PretendFileSystem';

export interface Model extends DeviceInformation {
  readonly version: string;
  readonly userAgent: string;
  readonly navigatorPlatform: string;
}

export const MODELS: Record<Platform, (version?: string) => Model> = {
  // The default replaces only an undefined version; an empty string is kept.
  android: (version = '13') => ({
    manufacturer: 'samsung',
    model: 'SM-A515F',
    platform: 'Android',
    uuid: 'a51f00d5a51f00d5',
    version,
    userAgent: `Mozilla/5.0 (Linux; Android ${version}; SM-A515F) AppleWebKit/537.36 Chrome/120.0.0.0 Mobile Safari/537.36`,
    navigatorPlatform: 'Linux armv8l',
  }),
  // The user agent has an underscore in the version, so '17.2' becomes '17_2' there, while
  // `version` keeps the dot.
  ios: (version = '17.2') => ({
    manufacturer: 'Apple',
    model: 'iPhone14,5',
    platform: 'iOS',
    uuid: '5E0F3A7C-0001-4D1B-9A55-A51F00D5A51F',
    version,
    userAgent: `Mozilla/5.0 (iPhone; CPU iPhone OS ${version.replace('.', '_')} like Mac OS X) AppleWebKit/605.1.15 Mobile/15E148`,
    navigatorPlatform: 'iPhone',
  }),
};
