import { attempt } from '../core/guard';

/** An address as it is shown. */
export const withoutScheme = (address: string): string => address.replace(/^\w+:\/\//, '');

/** Opens a page in the system's browser, and gives its address to show in case none opens. */
export function openWebPage(address: string): string {
  // The game's own address may hold the device's anchor.
  attempt(() => window.open(address, '_blank', 'noreferrer'), null);
  return withoutScheme(address);
}
