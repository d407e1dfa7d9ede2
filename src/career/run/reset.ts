/** The standing start with which every drive begins. */

import { nosSfxStop } from '../../audio/sfx/nitroHiss';
import { silenceEngine } from '../../audio/silence';
import { guard } from '../../core/guard';
import { LS } from '../../drive/level';
import type { Placement } from '../../drive/maps/state';
import { maps } from '../../drive/maps/state';
import { MPR } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { closeLanes } from '../../drive/traffic';
import { WX } from '../../drive/weather/state';
import { yagSifirla } from '../../drive/weather/tunnelRain';
import { chooseRunMap } from '../../maps/choice';
import { ustaResetRun } from '../../mentor/watch';
import { restartSuspension } from '../../render/cars/own/suspension';
import { cheerStop } from '../../render/fx/celebration';
import { jmpReset } from '../../render/fx/debris/jumps';
import { clearDebris } from '../../render/fx/debris/pieces';
import { pfxKapat } from '../../render/fx/skins/police';
import { smkReset } from '../../render/fx/smoke/smoke';
import { particles, SKIDS } from '../../render/fx/state';
import { clearScreenDrops } from '../../render/fx/weather/windscreen';
import { FOV } from '../../render/state';
import { shell } from '../../shell/state';
import { carGearOrder } from '../../vehicle/gears';
import { S } from '../../vehicle/state';

/** What every drive sets in the car's state. Game time, damage and the mute switch outlast it. */
// biome-ignore format: one concern a line
const AT_REST: Partial<typeof S> = {
  running: false, cranking: 0, rpm: 0, limCut: 0, misCut: 0, keyOff: false, bumpT: 0, bumpEng: 0,
  limHold: 0, hiHold: 0, revWarned: false, vibT: 0, launchStalled: false,
  gasHi: 0, bfArm: 0, bfN: 0, bfE: 0, psT: 0, psLockT: 0, hi7T: 0, hi7Warned: false,
  speed: 0, dist: 0, payDist: 0, gear: 'N', clutch: 0, gas: 0, brake: 0,
  boost: 0, blowFlag: false, nos: 1, nosOn: 0, nosT: 0, nosDelay: 0, nosCool: 0, nosDraft: 0,
  waterT: 20, oilT: 20, ohMsgT: 0, brakeT: 20, brkWarn: 0, tyreT: 22, tyreWarn: 0,
  spin: 0, spinVis: 0, spinHeat: 0, shake: 0, shudder: 0, pitch: 0, pitchV: 0, jolt: 0, joltV: 0, accPrev: 0,
  fxL: 0, fxLV: 0, fxLA: 0, fxLR: 0, fxLH: 0, fxLD: 0, trq: 0, trqV: 0, trqRp: null,
  stallFlash: 0, grindFlash: 0, msgT: 0, tow: 0, grade: 0, grip: 1, chain: false, chainWarnT: 0,
  fuel: null, fuelCap: 0, fuelLegacy: false, fuelGoal: 0, fuelLpm: 0, fuelWarn: 0, fuelRate: 0, fuelLow: 0, fuelChimeT: 0,
  wheelAng: 0, wheelAngD: 0, lockup: false, dragLock: 0, dragVis: 0,
  cargo: null, accAvg: 0, kapA: 0, dockVis: 0, accVis: 0, wOff: 0,
  lane: 0, laneVis: 0, laneCd: 0, flashT: 0, laneP: 0,
  fClutch: 1, fBrake: 1, fMis: false, fTurbo: false, fHeat: false, slipHackT: 0,
};

function removeCareerBots(): void {
  for (const uid of Object.keys(MP.peers)) {
    if (uid.length <= 3 && uid.startsWith('sb')) delete MP.peers[uid];
  }
}

/** Takes away what the last drive left in the picture. */
function clearScene(): void {
  Object.assign(WX, { flashT: 0, boltT: 0, nextT: 4 + Math.random() * 8, thunderT: -1 });
  MPR.rollVis = 0;
  clearScreenDrops();
  yagSifirla();
  particles.length = 0;
  SKIDS.length = 0;
  smkReset();
  clearDebris();
  cheerStop();
  jmpReset();
  restartSuspension();
  FOV.act = false;
}

/**
 * Puts the car at the start line with the engine off and chooses the map and the night.
 * Takes the one-shot inputs `MAP_FORCE`, `AG3D_GECE` and `KOPRU_SONRAKI`; never changes `LEVEL`.
 */
export function resetRun(): void {
  guard(pfxKapat);
  shell.BACK_ONAY_T = 0;
  ustaResetRun();
  removeCareerBots();

  Object.assign(S, AT_REST);
  S.leverPos = carGearOrder().indexOf('N');
  LS.maxD = null;
  closeLanes();

  chooseRunMap();
  clearScene();
  nosSfxStop();
  silenceEngine();
}

/** Resets the run for a level or mission, so that map and start are chosen to suit it. */
export function resetRunFor(context: Placement): void {
  maps.KOPRU_SONRAKI = context;
  try {
    resetRun();
  } finally {
    maps.KOPRU_SONRAKI = null;
  }
}
