/**
 * What the coins of a stored save hold of each device's own wins and spends. A device whose save meets a conflict can so
 * tell to the coin what the server lacks, whatever the network has done to its earlier saves.
 */

import type { LaunchSum, Sums } from '../../src/rules/wire/saves';
import type { SaveRow } from './tables';

/** A device asks for a launch again only if its storage has gone back to before the answer: never by so many. */
const LAUNCHES_KEPT = 50;
const DEVICES_KEPT = 8;

/** Stands first where other devices may have saved too: they have been forgotten, or their saves carried no sums. */
const OTHERS = '?';

/** A line for each device: its id, and its launches as `id:count:coins`. JSON would take three times as long, at every save. */
const linesOf = (stored: SaveRow | undefined): string[] => (stored ? (stored.sums || OTHERS).split('\n') : []);

const launchesOf = (lines: string[], device: string): string[] | undefined =>
  lines
    .find((line) => line.startsWith(device))
    ?.split(' ')
    .slice(1);

function read(launch: string): LaunchSum {
  const [id, count, coins] = launch.split(':');
  return [id, Number(count), Number(coins)];
}

/** Undefined if that is not known: told of no launches, the device would add again what the balance holds. */
export function sumsOf(stored: SaveRow | undefined, device: string): LaunchSum[] | undefined {
  const lines = linesOf(stored);
  const launches = launchesOf(lines, device) ?? (lines[0] === OTHERS ? undefined : []);
  return launches?.map(read);
}

/** After a save that carries `sent`. The last to save, and the launches that it names, are forgotten last. */
export function sumsWith(stored: SaveRow | undefined, sent: Sums | undefined): string {
  if (!sent) return stored?.sums ?? '';
  const lines = linesOf(stored);
  const launches = launchesOf(lines, sent.d) ?? [];
  for (const [id, count, coins] of sent.l) {
    const place = launches.findIndex((launch) => launch.startsWith(id));
    const [known] = place < 0 ? [] : launches.splice(place, 1);
    // A storage that has gone back names less than its device once had, and the balance holds all of that.
    launches.push(known && read(known)[1] > count ? known : `${id}:${count}:${coins}`);
  }
  const devices = lines.filter((line) => line !== OTHERS && !line.startsWith(sent.d));
  devices.push([sent.d, ...launches.slice(-LAUNCHES_KEPT)].join(' '));
  const hadOthers = lines[0] === OTHERS || devices.length > DEVICES_KEPT;
  return [...(hadOthers ? [OTHERS] : []), ...devices.slice(-DEVICES_KEPT)].join('\n');
}
