/** The harpoon: a police car behind the player shoots it, and it slows him until he cuts its cable. */

import { vib } from '../../../audio/sfx/haptics';
import { between } from '../../../core/random';
import { kuEv } from '../../../crash3d/state';
import { _L } from '../../../i18n/text';
import { S } from '../../../vehicle/state';
import { CARGO_COL, kuMsg } from '../messages';
import { kuBitir } from '../outcome';
import { aheadOfPlayer, isChasing } from '../police/cars';
import { kuFormasyon } from '../police/formation';
import { inShootersLane } from '../police/shooter';
import { KU_EMP } from '../police.data';
import { KU, kuYkSinOn } from '../state';
import type { Harpoon, PoliceCar } from '../types';
import { kuEmpKesTick } from './cut';
import { dodgeOf, kuEmpKayit, newHistory } from './dodge';
import { newLook } from './look';
import { growPull, kuEmpKarsi } from './pull';
import { kuSesEmpAtis, kuSesEmpSarj, kuSesGerilim, kuSesZap } from './sound';

const NEVER = 1e9;
/** The waits before the next attempt, s: nobody could shoot, or the shooter came no nearer. */
const RETRY = { noShooter: 0.6, tooFar: 3 };
/** The player's lead over a car that may shoot, m. */
const LEAD = { least: 4, most: 60 };
/** Below this it no longer slows the car, m/s. */
const CRAWL = 3;
/** The times in which the launcher rises, and in which the passenger leans out, s. */
const RISE = { launcher: 0.3, passenger: 0.35 };

const timing = () => KU_EMP[KU.zor ?? 'kolay'];

export function kuEmpKur(): void {
  KU.emp = null;
  KU.empBek = KU.zorV ? timing().ilk : NEVER;
  KU.empH = newHistory();
}

const newHarpoon = (c: PoliceCar): Harpoon => ({
  ...{ st: 'yaklas', t: 0, c, p: 0, out: 0, u: 0, hit: false, aimLane: S.laneVis, neden: null, f: 1, kademe: 0 },
  ...{ yakT: 0, zapT: 0, vibT: 0 },
  ...{ cut: 0, hold: false, hT: 0, holdPid: null, kesCd: 0, kesFx: 0 },
  ...{ gvT: 0, gv: 0, mt: [], mv: [], muz: null, look: newLook() },
});

function canShoot(car: PoliceCar): boolean {
  const lead = -aheadOfPlayer(car);
  return isChasing(car) && car.judoT <= 0 && lead > LEAD.least && lead < LEAD.most;
}

function kuEmpAra(): void {
  const shooter = kuFormasyon();
  if (!shooter || !canShoot(shooter)) {
    KU.empBek = RETRY.noShooter;
    return;
  }
  KU.emp = newHarpoon(shooter);
  kuEv('emp:yaklas');
}

export function kuEmpBitir(why: string): void {
  if (!KU.emp) return;
  KU.emp = null;
  kuEv(`emp:son:${why}`);
  KU.empBek = KU.zorV ? (why === 'uzak' ? RETRY.tooFar : timing().ara) : NEVER;
}

function enter(emp: Harpoon, st: Harpoon['st']): void {
  emp.st = st;
  emp.t = 0;
  emp.kademe = 0;
}

function approach(emp: Harpoon): void {
  const lead = -aheadOfPlayer(emp.c);
  const [near, far] = KU_EMP.menz;
  if (lead >= near && lead <= far && inShootersLane(emp)) {
    enter(emp, 'tel');
    emp.aimLane = S.laneVis;
    kuMsg(_L('EMP kancası! Şerit değiştir ya da fren yap'), CARGO_COL.news, 1.2);
    kuEv('emp:tel');
  } else if (emp.t > KU_EMP.yakSure) kuEmpBitir('uzak');
}

function kuEmpAtes(emp: Harpoon): void {
  emp.neden = dodgeOf(emp);
  emp.hit = emp.neden === null;
  enter(emp, 'uc');
  emp.u = 0;
  kuEv('emp:ates');
  kuSesEmpAtis();
}

function charge(emp: Harpoon, dt: number): void {
  const { tel } = timing();
  emp.p = Math.min(1, emp.t / tel);
  emp.out = Math.min(1, emp.t / RISE.launcher);
  kuSesEmpSarj(emp.p, dt);
  if (emp.t >= tel) kuEmpAtes(emp);
}

function fly(emp: Harpoon): void {
  emp.u = Math.min(1, emp.t / KU_EMP.uc);
  if (emp.u < 1) return;
  if (!emp.hit) {
    enter(emp, 'iska');
    kuMsg(_L('EMP ıskaladı'), CARGO_COL.perfect, 1);
    kuEv(`emp:iska:${emp.neden}`);
    return;
  }
  enter(emp, 'bagli');
  // From here on it is the passenger who comes out.
  emp.out = 0;
  kuMsg(_L('EMP bağlandı! Düşük vites + yüksek devir + patinaj'), CARGO_COL.warn, 1.8);
  kuEv('emp:bagli');
  kuSesZap(1);
  vib([90, 40, 90]);
}

function crackle(emp: Harpoon, dt: number): void {
  emp.zapT -= dt;
  if (emp.zapT <= 0) {
    kuSesZap(0.5);
    emp.zapT = between(0.18, 0.43);
  }
  emp.vibT -= dt;
  if (emp.vibT <= 0) {
    vib([45, 25, 60]);
    emp.vibT = 0.32;
  }
  kuSesGerilim(dt, emp.f);
}

/** Too slow for too long, the player is caught; any faster moment starts the count anew. */
function countToCatch(emp: Harpoon, dt: number): void {
  if (S.speed >= KU_EMP.yakV) {
    if (emp.yakT > 0) kuEv('emp:yak_iptal');
    emp.yakT = 0;
    return;
  }
  emp.yakT += dt;
  if (emp.yakT < timing().yak || KU.res) return;
  kuEv('emp:yakalandi');
  kuBitir(false, 'kistirildi');
}

function holdBack(emp: Harpoon, dt: number): void {
  emp.f = kuEmpKarsi();
  const pull = timing().dec * growPull(emp) * emp.f;
  if (S.speed > CRAWL) S.speed = Math.max(0, S.speed - pull * dt);
  kuEmpKesTick(emp, dt);
  emp.out = Math.min(1, emp.out + dt / RISE.passenger);
  crackle(emp, dt);
  if (emp.cut < 1) {
    countToCatch(emp, dt);
    return;
  }
  enter(emp, 'kes');
  kuMsg(_L('Kablo kesildi!'), CARGO_COL.perfect, 1.4);
  kuEv('emp:kes');
  kuSesZap(0.7);
}

const endAfter =
  (why: 'iska' | 'kes', seconds: () => number) =>
  ({ t }: Harpoon): void => {
    if (t >= seconds()) kuEmpBitir(why);
  };

const STEPS: Record<Harpoon['st'], (emp: Harpoon, dt: number) => void> = {
  yaklas: approach,
  tel: charge,
  uc: fly,
  bagli: holdBack,
  iska: endAfter('iska', () => KU_EMP.iskaSn),
  kes: endAfter('kes', () => KU_EMP.sonSn),
};

export function kuEmpTick(dt: number): void {
  if (kuYkSinOn()) return;
  if (KU.variant.noHarpoon) {
    KU.empBek = NEVER;
    return;
  }
  if (!KU.zorV || KU.res) return;
  if (KU.ph !== 'kacis') {
    kuEmpBitir('faz');
    return;
  }
  kuEmpKayit();
  const { emp } = KU;
  if (!emp) {
    KU.empBek -= dt;
    if (KU.empBek <= 0 && !KU.fin && S.speed >= KU_EMP.minV) kuEmpAra();
    return;
  }
  if (emp.c.st === 'kaza' || !KU.cops.includes(emp.c)) {
    kuEmpBitir('polis');
    return;
  }
  emp.t += dt;
  STEPS[emp.st](emp, dt);
}
