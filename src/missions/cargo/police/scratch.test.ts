import { beforeAll, it, vi } from 'vitest';
import { FRAME } from '../../../career/testKit';
import { mulberry32 } from '../../../core/random';
import { loadGame } from '../../../load';
import { loadMapCode } from '../../../maps/code';
import { physics } from '../../../physics/physics';
import { mpLaneChange } from '../../../physics/hooks';
import { trfPos } from '../../../drive/traffic';
import { LNS } from '../../../drive/lanes';
import { S } from '../../../vehicle/state';
import { loadMissionCode } from '../../code';
import { kuEmpKesBirak } from '../hooks';
import { kuEmpKesBasti, kuEmpKesImlec } from '../harpoon/cut';
import { KU } from '../state';
import { startDailyCargo } from '../testKit';

beforeAll(async () => {
  vi.stubGlobal('Image', class { addEventListener() {} });
  loadGame();
  await loadMissionCode();
  await loadMapCode();
});
it('x', () => {
  for (const evade of [false, true]) for (let seed = 1; seed <= 6; seed++) {
  Math.random = mulberry32(seed);
  startDailyCargo(0);
  let v = 25; let low = 99;
  for (let f = 0; f < 150 / FRAME && KU.on && KU.ph !== 'sonuc' && !KU.oto; f++) {
    S.time += FRAME;
    S.running = true; S.clutch = 0;
    v = Math.min(39, v + 4 * FRAME);
    S.speed = v;
    const e = KU.emp;
    if (e?.st === 'bagli') {
      if (!e.hold) kuEmpKesBasti(1);
      else if (Math.abs(kuEmpKesImlec(e) - 0.5) < 0.1 && e.hT > 0.3) kuEmpKesBirak();
    }
    if (evade && f % 20 === 0) {
      const danger = (lane: number) => LNS.trf.some((t) => Math.abs(t.lane - lane) < 0.7 && trfPos(t) - S.dist > -5 && trfPos(t) - S.dist < 30 && t.v < v + 1);
      if (danger(S.lane)) { const to = [1, -1].find((d) => S.lane + d >= 0 && S.lane + d < 4 && !danger(S.lane + d)); if (to) mpLaneChange(to); }
    }
    physics(FRAME);
    if (S.speed < v - 0.4) v = S.speed;
    if (KU.tPh > 5) low = Math.min(low, v);
  }
  console.log(evade, seed, KU.ph, KU.t.toFixed(1), 'hp', KU.hp.toFixed(0), 'v', (S.speed * 3.6).toFixed(0), 'low', (low*3.6).toFixed(0), KU.res?.why, JSON.stringify({ copHit: KU.st.copHit, kaza: KU.st.copKaza, ram: KU.st.ramN, yan: KU.st.yanN, nm: KU.nmN, judo: KU.judoN, civ: KU.log.ev.filter((e) => e[0] === 'hit:civ').length, kacin: KU.st.kacinN, gizli: KU.st.npcGizli, enk: KU.st.enkazCarp, fren: KU.st.onFrenBas, hitF: KU.st.onFrenHit }), KU.log.ev.map((e) => e[0]).filter((n) => /emp:(kes|iska|son)/.test(n)).join(' '));
  }
});
