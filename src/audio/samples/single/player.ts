// An engine's own bank, played one loop at a time.
import { fromDb } from '../../nodes';
import type { Bank } from '../bank';
import { __ES_SEVIYE, __ES_V7 } from '../cars.data';
import type { FilterRow } from '../filters';
import { coastK, followPedals, oran } from '../laws';
import { bankRpm, setOutput } from '../output';
import { heard } from '../state';
import type { Version } from '../versions.data';
import { levelClean, loopDb, v7Hazirla } from './levels';
import { CLEAN } from './settings.data';
import { V7D } from './state';
import { playLoop, playsOpen, steerLowPass, v7Dugum, wish } from './voice';

/** Stands before the engine's own filters. */
export const THROTTLE_LOW_PASS: FilterRow = ['lowpass', 9000, 0.7];
const USUAL_LOW_PASS = [1800, 9000];

/** One frame, for the version "v7" and for its clean form, "v7t". */
export function v7Tick(out: GainNode, bank: Bank, engine: string, version: Version): void {
  const own = __ES_V7.get(engine);
  const settings = version.v7t ? CLEAN : own;
  if (bank.v7ref === null) {
    // Both ways of levelling set `v7ref`, even to 0, so later frames skip this and reuse the gains
    // kept in the nodes.
    if (version.v7t) levelClean(bank);
    else v7Hazirla(bank, own?.sikistir);
  }
  followPedals(V7D);
  wish.rpm = bankRpm(bank);
  // The last index goes back in, so a speed between two nodes cannot flip the loop each frame:
  // with nodes at 2000 and 3000, the upper takes over near 2474 and the lower near 2425.
  V7D.ni = v7Dugum(bank.rs, wish.rpm, V7D.ni);
  const node = bank.nodes[V7D.ni];
  const open = playsOpen(node);
  wish.rate = oran(wish.rpm, node.r, V7D.ni === bank.nodes.length - 1) * heard.pitch;
  wish.level = fromDb(loopDb(node, open, V7D.gs, V7D.ls));
  wish.clean = version.v7t === true;
  // Reads `wish`, so rate, level and `clean` must be filled in before it.
  playLoop(out, node, open);

  setOutput(out, (settings?.seviye ?? __ES_SEVIYE.get(engine) ?? version.seviyeVar ?? 0) * coastK(CLEAN.kapali));
  const corners = settings?.gazLp ?? USUAL_LOW_PASS;
  // A closed loop stays at the first corner; an open one at half throttle, between 3000 and 12000,
  // gets about 8940 Hz.
  steerLowPass(open, corners[0], corners[1]);
}
