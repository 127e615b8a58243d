/*
 * Formats a byte count in steps of 1024: 1536 gives exponent 1 and so "1.5 KB".
 */
import { round } from 'es-toolkit';

const UNITS = ['B', 'KB', 'MB', 'GB', 'TB', 'PB', 'EB', 'ZB', 'YB'];

export function formatFileSize(bytes: number, decimals = 2): string {
  if (bytes === 0) return '0 KB';
  const exponent = Math.floor(Math.log(bytes) / Math.log(1024));
  return `${round(bytes / 1024 ** exponent, decimals)} ${UNITS[exponent]}`;
}
