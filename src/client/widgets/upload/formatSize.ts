/*
 * Turns a byte count into the mobile formatter's text for file sizes.
 */
import { toFileSize } from '@/client/model/files/FileSize';
import { formatter } from '@/client/utils/format/MobileFormatter';

export function formatSize(bytes: number): string {
  return formatter().formatFileSize(toFileSize(bytes));
}
