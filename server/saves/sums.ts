/**
 * What the coins of a stored save hold of each device's own wins and spends. A device whose save meets a conflict can so
 * tell to the coin what the server lacks, whatever the network has done to its earlier saves.
 */

import type { LaunchSum, Sums } from '../../src/rules/wire/saves';
import type { SaveRow } from './tables';

type Devices = [device: string, launches: LaunchSum[]][];

/** A device asks for a launch again only if its storage has gone back to before the answer: never by so many. */
const LAUNCHES_KEPT = 50;
const DEVICES_KEPT = 8;

const devicesOf = (stored: SaveRow | undefined): Devices => JSON.parse(stored?.sums ?? '[]');

export const sumsOf = (stored: SaveRow | undefined, device: string): LaunchSum[] =>
  devicesOf(stored).find(([id]) => id === device)?.[1] ?? [];

/** After a save that carries `sent`. The last to save, and the launches that it names, are forgotten last. */
export function sumsWith(stored: SaveRow | undefined, sent: Sums | undefined): string {
  if (!sent) return stored?.sums ?? '[]';
  const devices = devicesOf(stored);
  const launches = new Map(devices.find(([id]) => id === sent.d)?.[1].map((launch) => [launch[0], launch]));
  for (const launch of sent.l) {
    const [id, count] = launch;
    const known = launches.get(id);
    launches.delete(id);
    // A storage that has gone back names less than its device once had, and the balance holds all of that.
    launches.set(id, known && known[1] > count ? known : launch);
  }
  const others = devices.filter(([id]) => id !== sent.d);
  const all: Devices = [...others, [sent.d, [...launches.values()].slice(-LAUNCHES_KEPT)]];
  return JSON.stringify(all.slice(-DEVICES_KEPT));
}
