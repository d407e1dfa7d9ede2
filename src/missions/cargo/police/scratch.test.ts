import { beforeAll, it, vi } from 'vitest';
import { FRAME } from '../../../career/testKit';
import { mulberry32 } from '../../../core/random';
import { trfPos } from '../../../drive/traffic';
import { loadGame } from '../../../load';
import { loadMapCode } from '../../../maps/code';
import { physics } from '../../../physics/physics';
import { S } from '../../../vehicle/state';
import { loadMissionCode } from '../../code';
import { KU } from '../state';
import { startDailyCargo } from '../testKit';

beforeAll(async () => {
  vi.stubGlobal('Image', class { addEventListener() {} });
  loadGame();
  await loadMissionCode();
  await loadMapCode();
});
it('x', () => {
  Math.random = mulberry32(7);
  startDailyCargo(0);
  let next = 0;
  for (let f = 0; f < 75 / FRAME && KU.on && KU.ph !== 'sonuc' && !KU.oto; f++) {
    S.time += FRAME;
    S.speed = 25;
    physics(FRAME);
    if (KU.t >= next) {
      next += 1;
      console.log(KU.ph, KU.t.toFixed(1), 'v', S.speed.toFixed(1), 'lane', S.laneVis.toFixed(1), 'hp', KU.hp.toFixed(0), KU.cops.map((c) => `${c.i}:${c.st}/${c.fst}${c === KU.rearC ? 'R' : ''}${c === KU.kesC ? 'K' : ''} ${(trfPos(c.tr) - S.dist).toFixed(0)}m l${c.tr.lane.toFixed(1)} v${c.tr.v.toFixed(0)}`).join(' | '), KU.emp?.st ?? '');
    }
  }
  console.log(KU.log.ev.map((e) => e.join('@')).join(' '));
});
