/*
 * Proves that `resetRun` wipes what a drive leaves behind. It takes a snapshot after one reset,
 * dirties the same module-level state by hand, resets again and expects an equal snapshot. A field
 * is covered only if both the snapshot and the dirtying step touch it.
 */
import { expect, test, vi } from 'vitest';
import { KTM } from '../../audio/state';
import { LNS } from '../../drive/lanes';
import { LS } from '../../drive/level';
import { maps } from '../../drive/maps/state';
import { MPR } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { WX, YAG } from '../../drive/weather/state';
import { loadGame } from '../../load';
import { MENTOR } from '../../mentor/state';
import { tsusTick } from '../../render/cars/own/suspension';
import { CHEER, CONF } from '../../render/fx/celebration';
import { OIL } from '../../render/fx/debris/oil';
import { BOLTS } from '../../render/fx/debris/pieces';
import { TS3 } from '../../render/fx/smoke/puffs';
import { JMP, PFX, particles, SKIDS } from '../../render/fx/state';
import { DROPS } from '../../render/fx/weather/windscreen';
import { FOV, TSUS } from '../../render/state';
import { shell } from '../../shell/state';
import { carGearOrder } from '../../vehicle/gears';
import { S, UPG } from '../../vehicle/state';
import { resetRun } from './reset';

const LISTS = { particles, SKIDS, BOLTS, OIL, CONF, DROPS, decks: JMP.list };
const RECORDS = { S, LNS, MENTOR, WX, YAG, TS3, CHEER, PFX, FOV, TSUS };

/** What a new drive begins with. */
function begun(): object {
  resetRun();
  // The suspension starts afresh in its next step.
  tsusTick();
  // Single values from records that aren't compared whole.
  const { BACK_ONAY_T } = shell;
  const lone = {
    BACK_ONAY_T,
    maxD: LS.maxD,
    rollVis: MPR.rollVis,
    peers: MP.peers,
    map: maps.CUR_MAP,
    mix: KTM.mixHedef,
  };
  // The records are changed in place, so without a deep copy both snapshots would share them and
  // agree whatever the reset did.
  return structuredClone({ ...RECORDS, ...LISTS, ...lone });
}

/** Leaves something in all that a drive writes to, but for the clock, the mute switch and the car's damage. */
function drive(): void {
  const { time, muted, dmg, pistonBroken, blockCracked, brokenCyl, dmgWarned, dmgSavedAt } = S;
  const lasting = { time, muted, dmg, pistonBroken, blockCracked, brokenCyl, dmgWarned, dmgSavedAt };
  // Numbers go up by one and the rest is negated: 0 becomes 1, null becomes true, 'N' becomes
  // false. `lasting` is assigned afterwards and so puts its fields back.
  const soiled = Object.entries(S).map(([field, value]) => [field, typeof value === 'number' ? value + 1 : !value]);
  Object.assign(S, Object.fromEntries(soiled), lasting);
  for (const list of Object.values<unknown[]>(LISTS)) list.push({});
  Object.assign(LNS, { on: true, trf: [{}] });
  Object.assign(MENTOR, { runN: 3, heatSaid: true });
  Object.assign(WX, { boltT: 1 });
  Object.assign(YAG, { t: 1 });
  Object.assign(TS3, { n: 1 });
  Object.assign(TSUS, { b: 1 });
  Object.assign(MPR, { rollVis: 1 });
  Object.assign(KTM, { mixHedef: 1 });
  // The key has the form that `removeCareerBots` deletes: 'sb' and at most three characters.
  MP.peers.sb1 = Object();
  shell.BACK_ONAY_T = LS.maxD = CHEER.t = 1;
  PFX.on = FOV.act = JMP.on = true;
  maps.CUR_MAP++;
}

test('a drive finds nothing of the one before', () => {
  loadGame();
  // `clearScene` draws `WX.nextT` at random; pinned, it is 4 + 0.5 * 8 = 8 after both resets.
  vi.spyOn(Math, 'random').mockReturnValue(0.5);
  // Its neutral isn't where five gears have it.
  UPG.gearbox = 1;
  Object.assign(shell, { SCREEN: 'game' });
  const first = begun();
  drive();
  expect(begun()).toEqual(first);
  // `resetRun` looks the lever's place up in the gear order, so it must name the gear the car is
  // in.
  expect(carGearOrder()[S.leverPos]).toBe(S.gear);
});
