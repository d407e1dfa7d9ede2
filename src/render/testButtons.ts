/** Buttons that step through the variants of a sound or an effect. Each shows only while a test harness has made its switch. */

import { sfx } from '../audio/sfx/state';
import type { Point, Rect } from '../core/geometry';
import { inRect } from '../core/geometry';
import { isRecord } from '../core/json';
import { MPR } from '../multiplayer/state';
import { boldFont } from '../shell/fonts';
import { testButtonTap } from '../shell/hooks';
import { shell } from '../shell/state';
import { lsSet } from '../shell/storage';
import { inPlainFreeDrive, testSwitch, testVariant } from '../shell/testSwitches';
import { vehicle } from '../vehicle/state';
import { showMsg } from './fx/message';
import { DRAFT_ALT_AD, DRAFT_ALT_ADMP, DRAFT_SWITCH } from './fx/slipstream/slipstream';
import { SMOKE_VERSIONS, smokeOverride } from './fx/smoke/version';
import { testAltBtnDraw } from './hooks';
import { BAR_H, BAR_Y } from './layout';
import { label, plate, strokePath } from './paint';
import { GOK2_AD } from './world/storm/ceiling';

interface TestButton {
  /** The name of its switch. */
  name: string;
  colour: string;
  /** The variant in force, in words. */
  text(): string;
  step(): void;
  /** It shows in a networked race too. */
  inRace?: true;
}

const MESSAGE_SECONDS = 1.4;

function numbered(
  name: string,
  colour: string,
  count: () => number,
  text: (i: number) => string,
  chosen?: (i: number) => void,
): TestButton {
  return {
    name,
    colour,
    text: () => text(testVariant(name)),
    step() {
      const next = (testVariant(name) + 1) % count();
      Object.assign(testSwitch(name) ?? {}, { i: next });
      chosen?.(next);
    },
  };
}

function named(
  name: string,
  colour: string,
  title: string,
  names: readonly string[],
  chosen?: (i: number) => void,
): TestButton {
  return numbered(
    name,
    colour,
    () => names.length,
    (i) => `${title} ${i} ${names[i] ?? ''}`,
    chosen,
  );
}

/** The variants' names (ad). */
const PAT_AD = ['KAPALI', 'CIGLIK A', 'CIGLIK B', 'SESSIZ', 'DENEME A', 'DENEME B', 'DENEME C', 'RASTGELE'];
const BOV_AD = [
  'KAPALI',
  'VALF A',
  'VALF B',
  'VALF C',
  'VALF D',
  'VALF E',
  'CIVILTI',
  'DALGA',
  'NEFES',
  'ISLIK',
  'CIFT VALF',
  'VALF+ISLIK',
  'CIVILTI+ISLIK',
];
const FREN_AD = ['KAPALI', 'A', 'B', 'C', 'D', 'E', 'F', 'VARSAYILAN'];
const KES_AD = ['KAPALI', 'KEKEME', 'TITREK', 'CATLAK', 'HIRILTI', 'GUMLEME', 'HARMAN'];

function chooseSpinVoice(variant: number): void {
  sfx.spinOverride = PAT_AD[variant] === 'RASTGELE' ? null : variant;
}

/** The harness lists its engine sounds by car in the switch: `{ i, profiles: { hatch: [{ ad }, …] } }`. */
function testProfiles(): unknown[] {
  const byCar = testSwitch('__SND_ALT')?.profiles;
  const list = isRecord(byCar) ? byCar[vehicle.CAR] : null;
  return Array.isArray(list) ? list : [];
}

function profileText(i: number): string {
  if (i === 0) return '🔊 VARSAYILAN SES';
  const profile = testProfiles()[i - 1];
  return `🔊 ${i}/${testProfiles().length} ${(isRecord(profile) && profile.ad) || ''}`;
}

const SMOKE: TestButton = {
  name: '__SMOKE_TEST',
  colour: '#e8eef7',
  text() {
    const version = smokeOverride();
    if (!version) return '💨 DUMAN: OTO (efekt seviyesi)';
    return version === 6 ? '💨 LASTIK DUMANI v5 LITE' : `💨 LASTIK DUMANI v${version}`;
  },
  step() {
    const next = SMOKE_VERSIONS.find((version) => version > (smokeOverride() ?? 0));
    Reflect.set(globalThis, '__SMOKE_V', next);
    lsSet('zq_smokev', String(next ?? ''));
  },
};

const SLIPSTREAM: TestButton = {
  ...numbered(
    DRAFT_SWITCH,
    '#bff5f0',
    () => DRAFT_ALT_AD.length,
    (i) => `🌬 ${i} ${(MPR.on ? DRAFT_ALT_ADMP : DRAFT_ALT_AD)[i]}`,
    (i) => lsSet('zq_draftalt', String(i)),
  ),
  inRace: true,
};

const BUTTONS: readonly TestButton[] = [
  SMOKE,
  numbered(
    '__GOK_ALT',
    '#d6e4ff',
    () => GOK2_AD.length,
    (i) => `GOK ${GOK2_AD[i]}`,
  ),
  named('__PAT_ALT', '#ffd0e6', 'PATINAJ', PAT_AD, chooseSpinVoice),
  named('__BOV_ALT', '#c9f5da', 'BOV', BOV_AD),
  named('__FREN_ALT', '#ffc4c4', 'FREN', FREN_AD),
  named('__KES_ALT', '#ffd3a8', '✂ KESICI', KES_AD),
  numbered('__SND_ALT', '#f0c8ff', () => testProfiles().length + 1, profileText),
  SLIPSTREAM,
];

function shown({ name, inRace }: TestButton): boolean {
  if (Reflect.get(globalThis, name) === undefined) return false;
  return inPlainFreeDrive() || (!!inRace && shell.SCREEN === 'game' && MPR.on);
}

/** The slipstream's stands in the top bar; the others below it, two in a row. */
function rectOf(button: TestButton): Rect {
  const left = Math.round(0.4 * shell.DW);
  if (button === SLIPSTREAM) return { x: MPR.on ? left : left + 156, y: BAR_Y + 3, w: MPR.on ? 150 : 118, h: 30 };
  const place = BUTTONS.indexOf(button);
  return { x: left + 122 * (place % 2), y: BAR_Y + BAR_H + 4 + 34 * Math.floor(place / 2), w: 118, h: 30 };
}

testAltBtnDraw.define(function testAltBtnDraw(): void {
  for (const button of BUTTONS) {
    if (!shown(button)) continue;
    const { x, y, w, h } = rectOf(button);
    plate('rgba(10,13,19,0.85)', x, y, w, h, 9);
    strokePath(button.colour, 1.5);
    label(button.text(), x + w / 2, y + h / 2, boldFont(10), button.colour, 'center', w - 10);
  }
});

testButtonTap.define(function testButtonTap(g: Point): boolean {
  const button = BUTTONS.find((one) => shown(one) && inRect(g, rectOf(one)));
  if (!button) return false;
  button.step();
  showMsg(button.text(), button.colour, MESSAGE_SECONDS);
  return true;
});
