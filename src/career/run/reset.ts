/** The standing start with which every drive begins. */

import { silenceEngine } from '../../audio/silence';
import { guard } from '../../core/guard';
import { LS } from '../../drive/level';
import type { Placement } from '../../drive/maps/state';
import { maps } from '../../drive/maps/state';
import { MPR } from '../../drive/netRace';
import { MP, PEER_VIS } from '../../drive/racers';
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
import { restCar, S } from '../../vehicle/state';

function removeCareerBots(): void {
  for (const uid of Object.keys(MP.peers)) {
    if (uid.length > 3 || !uid.startsWith('sb')) continue;
    delete MP.peers[uid];
    delete PEER_VIS[uid];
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

  restCar();
  S.leverPos = carGearOrder().indexOf('N');
  LS.maxD = null;
  closeLanes();

  chooseRunMap();
  clearScene();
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
