/** The launcher on the bonnet of the police car that shoots. */

import type { Point } from '../../../../core/geometry';
import { smoothstep } from '../../../../core/math';
import { KU_PLS_VERI } from '../../../../crash3d/police/pictures.data';
import { KU_PL_CFG } from '../../../../crash3d/police/settings.data';
import type { Traffic } from '../../../../drive/types/traffic';
import {
  aimAt,
  drawLauncher,
  drumOf,
  LAUNCHER_TILT,
  type Launcher,
  muzzleOf,
  newLauncher,
} from '../../../harpoon/launcher';
import { KU_EMP } from '../../police.data';
import { KU } from '../../state';
import type { Harpoon } from '../../types';
import { drawMuzzleEffects } from './muzzle';
import { kuEmpHedef } from './targets';

/** It stands there in the body's picture, pixels, and is so many mesh units large. */
const BONNET = { x: 470, y: 76 };
const SIZE = 1.3;

export const levelOf = ({ kademe }: Harpoon): 1 | 2 | 3 => kademe || 1;

/** How far the barrel has risen. */
function risen({ st, t, out }: Harpoon): number {
  const up = st === 'yaklas' ? 0 : st === 'tel' ? out : 1;
  if (st === 'kes') return up * (1 - 0.7 * Math.min(1, t / KU_EMP.sonSn));
  return st === 'iska' ? up * (1 - 0.8 * Math.min(1, t / KU_EMP.iskaSn)) : up;
}

function chargeOf({ st, p }: Harpoon): number {
  if (st === 'yaklas') return 0;
  return st === 'tel' ? Math.min(1, p) : 1;
}

/** How far the reel has turned. */
function reelTurn({ st, u }: Harpoon): number {
  if (st === 'uc') return 20 * u;
  return st === 'bagli' ? 0.9 * KU.t : 0;
}

const look = newLauncher();

function lookOf(emp: Harpoon): Launcher {
  const { st, u } = emp;
  const [waiting, charging] = [st === 'yaklas', st === 'tel'];
  look.level = levelOf(emp);
  look.charge = chargeOf(emp);
  look.lamps = Math.round(3 * look.charge);
  look.charging = charging;
  look.loaded = waiting || charging;
  look.recoil = st === 'uc' ? Math.max(0, 1 - u / 0.3) : 0;
  look.turn = reelTurn(emp);
  look.blink = waiting ? 0 : charging ? 26 : 12;
  return look;
}

/** The barrel's angle on the screen: on the bonnet at first, and then at the player's car. */
const aimFrom = (drum: Point, emp: Harpoon): number =>
  LAUNCHER_TILT + (aimAt(drum, kuEmpHedef()) - LAUNCHER_TILT) * smoothstep(risen(emp));

/** Draws the launcher on the police car that shoots. */
export function kuEmpPolis(car: Traffic, middle: number, ground: number, kk: number): void {
  const { emp } = KU;
  if (!emp || emp.c.tr !== car) return;
  const unit = SIZE * kk;
  const { xl, yt, P } = KU_PLS_VERI;
  const base = {
    x: middle + (BONNET.x / P - xl - KU_PL_CFG.X0) * kk,
    y: ground + (BONNET.y / P - yt - KU_PL_CFG.Y0) * kk,
  };
  const drum = drumOf(base, unit);
  const angle = aimFrom(drum, emp);
  const launcher = lookOf(emp);
  emp.muz = { ...muzzleOf(drum, unit, angle, launcher.recoil), a: angle };
  drawLauncher(launcher, base, unit, angle);
  drawMuzzleEffects(emp, emp.muz, drum, unit, launcher.charge);
}
