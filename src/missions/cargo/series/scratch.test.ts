import '../../../../tests/bench/node';
import { beforeAll, it, vi } from 'vitest';
import { FRAME } from '../../../career/testKit';
import { startLevel } from '../../../career/run/start';
import { CHAPTERS, career, levelOver, LS } from '../../../drive/level';
import { ML } from '../../../drive/loading';
import { mulberry32 } from '../../../core/random';
import { trfPos } from '../../../drive/traffic';
import { loadGame } from '../../../load';
import { loadMapCode } from '../../../maps/code';
import { physics } from '../../../physics/physics';
import { S } from '../../../vehicle/state';
import { loadMissionCode } from '../../code';
import { KU } from '../state';

beforeAll(async () => {
  vi.stubGlobal('Image', class { addEventListener() {} });
  loadGame();
  await loadMissionCode();
  await loadMapCode();
});
it('x', () => {
  Math.random = mulberry32(7);
  const ch = CHAPTERS.findIndex((c) => c.key === 'kacak');
  const n = Number(process.env.LV ?? 1);
  startLevel(ch, n - 1);
  ML.on = false;
  console.log('started', KU.on, KU.ph, career.LEVEL, KU.zor, KU.zorV);
  let next = 0;
  for (let f = 0; f < 200 / FRAME && KU.on && !levelOver(); f++) {
    S.time += FRAME;
    if (!KU.res) S.speed = Number(process.env.V ?? 30);
    physics(FRAME);
    if (KU.t >= next) {
      next += 2;
      console.log(KU.ph, KU.t.toFixed(1), 'v', S.speed.toFixed(1), 'lane', S.laneVis.toFixed(1), 'hp', KU.hp.toFixed(0), KU.cops.map((c) => `${c.i}:${c.st}/${c.fst}${c.sdl ? 'S' : ''}${c === KU.rearC ? 'R' : ''}${c === KU.kesC ? 'K' : ''} ${(trfPos(c.tr) - S.dist).toFixed(0)}m l${c.tr.lane.toFixed(1)} v${c.tr.v.toFixed(0)}`).join(' | '), KU.emp?.st ?? '');
    }
  }
  console.log(career.lvlDoneT, career.lvlFailT, LS.reason, LS.rank, KU.st);
  console.log(KU.log.ev.map((e) => e.join('@')).join(' '));
});
