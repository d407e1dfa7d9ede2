/** The stored saves that take long to merge, as far as this process has met them. */

import { perServer, type Server } from '../frame/service';
import { LARGE_BYTES } from '../frame/turns';
import type { SaveRow } from './tables';

/** Then it begins anew. */
const MOST_NOTED = 50_000;

const large = perServer(() => new Map<string, number>());

export function noteSize(server: Server, uid: string, stored: Pick<SaveRow, 'save'> | undefined): void {
  const bytes = stored?.save.length ?? 0;
  const sizes = large(server);
  if (sizes.size === MOST_NOTED) sizes.clear();
  if (bytes > LARGE_BYTES) sizes.set(uid, bytes);
  else sizes.delete(uid);
}

export const sizeOf = (server: Server, uid: string): number => large(server).get(uid) ?? 0;
