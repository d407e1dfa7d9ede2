import type { Rect } from '../../core/geometry';
import {
  finalAdjust,
  GTP_NAMES,
  gearAdjust,
  longestRatio,
  mixAdjust,
  psiAdjust,
  TUNING_SLOTS,
  wgAdjust,
} from '../../garage/tuning';
import { decimalText, percentText } from '../../i18n/figures';
import { _L, _T } from '../../i18n/text';
import { hasTurbo } from '../../rules/carTables';
import { shell } from '../../shell/state';
import {
  FINAL_MAX,
  FINAL_MIN,
  GEAR_MAX,
  MIX_MAX,
  MIX_MIN,
  PSI_MAX,
  PSI_MIN,
  WG_MAX,
  WG_MIN,
} from '../../vehicle/constants';
import { fuelMul } from '../../vehicle/consumption';
import { mixHeat, wgHeat } from '../../vehicle/factors';
import { carGears, finalRaw, forwardGears } from '../../vehicle/gears';
import { peakWatts } from '../../vehicle/power';
import { carMix, carPsi, carWg, NEUTRAL_TUNING, ownSetup, withTuning } from '../../vehicle/setup';
import { type ForwardGear, vehicle } from '../../vehicle/state';

/** A row of the tuning screen: something that the minus and plus buttons move. */
interface Setting {
  /** Name and description, in Turkish. */
  n: string;
  d: string;
  get: () => number;
  adj: (direction: number) => void;
  fmt: (value: number) => string;
  /** How far the bar is filled; for gearing, further is longer. */
  frac: (value: number) => number;
  warn?: (value: number) => boolean;
}

const MIXTURES = [_T('ZAYIF −2'), _T('ZAYIF −1'), _T('NORMAL'), _T('ZENGİN +1'), _T('ZENGİN +2')];

const share =
  (from: number, to: number) =>
  (value: number): number =>
    (value - from) / (to - from);
const twoDecimals = (value: number): string => decimalText(value, 2);

/** What the tuning screen says of each setting. */
export const TMETA = {
  final: {
    n: _T('DİFERANSİYEL'),
    d: _T('kalkış ↔ vmax: optimumu bul'),
    get: finalRaw,
    adj: finalAdjust,
    fmt: twoDecimals,
    frac: share(FINAL_MAX, FINAL_MIN),
  },
  wg: {
    n: _T('TURBO BASINCI'),
    d: _T('güç ↑ · ısı, YAKIT, hasar ↑'),
    get: carWg,
    adj: wgAdjust,
    fmt: (factor) => percentText(Math.round(factor * 100)),
    frac: share(WG_MIN, WG_MAX),
    warn: (factor) => factor > 1.001,
  },
  psi: {
    n: _T('LASTİK BASINCI'),
    d: _T('düşük = kalkış · yüksek = hız/yakıt/serin'),
    get: carPsi,
    adj: psiAdjust,
    fmt: (psi) => `${psi} PSI`,
    frac: share(PSI_MIN, PSI_MAX),
  },
  mix: {
    n: _T('YAKIT KARIŞIMI'),
    d: _T('zengin = güç+yakıt · zayıf = ısı'),
    get: carMix,
    adj: mixAdjust,
    fmt: (mixture) => _L(MIXTURES[mixture - MIX_MIN]),
    frac: share(MIX_MIN, MIX_MAX),
    warn: (mixture) => mixture <= MIX_MIN,
  },
} satisfies Record<string, Setting>;

/** The technical settings of the active car; one without a turbo has no boost. */
export function gtTechKeys(): (keyof typeof TMETA)[] {
  return hasTurbo(vehicle.CAR) ? ['final', 'wg', 'psi', 'mix'] : ['final', 'psi', 'mix'];
}

function gearSetting(gear: ForwardGear): Setting {
  return {
    n: gear,
    d: '',
    get: () => carGears()[gear],
    adj: (direction) => gearAdjust(gear, direction),
    fmt: twoDecimals,
    frac: share(GEAR_MAX, longestRatio(gear)),
  };
}

export interface TuningRow extends Rect {
  key: string;
  setting: Setting;
  isGear: boolean;
  minus: Rect;
  plus: Rect;
}

const ROWS_TOP = 92;
const PITCH = 50;
/** Under the settings stand their effects and the fuel plan. */
const SUMMARY_H = 96;

function row(key: string, setting: Setting, isGear: boolean, r: Rect): TuningRow {
  const plus = { x: r.x + r.w - 60, y: r.y + (r.h - 34) / 2, w: 46, h: 34 };
  return { ...r, key, setting, isGear, plus, minus: { ...plus, x: plus.x - 58 } };
}

/** Gears in the left column at `gx`, settings in the right one at `tx`, then the memory slots and the buttons. */
export function gtLayout() {
  const colW = Math.min(452, (shell.DW - 64) / 2);
  const gx = shell.DW / 2 - 8 - colW;
  const tx = shell.DW / 2 + 8;
  const panelW = 2 * colW + 16;
  const gears = forwardGears();
  const keys = gtTechKeys();
  const [gearPitch, gearH] = gears.length >= 7 ? [42, 38] : [PITCH, 44];
  const rows = [
    ...gears.map((gear, i) =>
      row(gear, gearSetting(gear), true, { x: gx, y: ROWS_TOP + i * gearPitch, w: colW, h: gearH }),
    ),
    ...keys.map((key, i) => row(key, TMETA[key], false, { x: tx, y: ROWS_TOP + i * PITCH, w: colW, h: 44 })),
  ];

  const techEndY = ROWS_TOP + keys.length * PITCH;
  const memY = Math.max(ROWS_TOP + gears.length * gearPitch + 8, techEndY + SUMMARY_H);
  const slotW = (panelW - 20) / TUNING_SLOTS;
  const mem = Array.from({ length: TUNING_SLOTS }, (_, i) => {
    const x = gx + i * (slotW + 10);
    return { load: { x, y: memY, w: slotW - 38, h: 34 }, save: { x: x + slotW - 34, y: memY, w: 34, h: 34 } };
  });
  const buttonW = (panelW - 28) / 3;
  const [reset, dyno, back] = [0, 1, 2].map(
    (i): Rect => ({ x: gx + i * (buttonW + 14), y: memY + 42, w: buttonW, h: 40 }),
  );
  return { rows, panelX: gx, panelW, gx, tx, colW, headY: 82, techEndY, mem, reset, dyno, back };
}

/** The window in which a memory slot gets its name. */
export function gtpModalRects(): { box: Rect; names: Rect[]; cancel: Rect } {
  const w = Math.min(400, shell.DW - 80);
  const listH = 48 * GTP_NAMES.length;
  const box = { x: (shell.DW - w) / 2, y: 120, w, h: 56 + listH + 50 };
  const button = (dy: number, h: number): Rect => ({ x: box.x + 20, y: box.y + 56 + dy, w: w - 40, h });
  return { box, names: GTP_NAMES.map((_, i) => button(48 * i, 40)), cancel: button(listH + 4, 38) };
}

const percentChange = (factor: number): number => Math.round((factor - 1) * 100) || 0;

/** What the settings do to power, heat and fuel, in per cent of the neutral ones. */
export function tuningEffects(): { power: number; heat: number; fuel: number } {
  const neutral = peakWatts(withTuning(ownSetup(), NEUTRAL_TUNING));
  return {
    power: percentChange(peakWatts() / Math.max(1, neutral)),
    heat: percentChange(mixHeat() * (1 + 0.26 * (carWg() * wgHeat() - 1))),
    fuel: percentChange(fuelMul()),
  };
}
