/** Buttons that cycle an effect's variants. Each shows only while a test harness has set up its switch. */

import { tryProfile } from '../../audio/engine/activeProfile';
import { sfx } from '../../audio/sfx/state';
import type { Point, Rect } from '../../core/geometry';
import { inRect } from '../../core/geometry';
import { finite, isRecord } from '../../core/json';
import { MPR } from '../../drive/netRace';
import { inPlainFreeDrive } from '../../drive/plainDrive';
import { R } from '../../shell/canvas';
import { framed } from '../../shell/draw/panels';
import { label } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { BAR_H, BAR_Y } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { lsSet } from '../../shell/storage';
import { testSwitch } from '../../shell/testSwitches';
import { showMsg } from '../../vehicle/message';
import { vehicle } from '../../vehicle/state';
import { DRAFT_ALT_AD, DRAFT_ALT_ADMP, DRAFT_SWITCH } from '../fx/slipstream/slipstream';
import { SMOKE_VERSIONS, smokeOverride } from '../fx/smoke/version';
import { GOK2_AD } from '../world/sky/storm/ceiling';
import { PANEL_FILL } from './style';

interface TestButton {
  /** The switch's global name. */
  name: string;
  title: string;
  colour: string;
  /** Moves on to the next variant, and tells which that is. */
  cycle(choice: Record<string, unknown>): string;
}

function nextOf(choice: Record<string, unknown>, count: number): number {
  const next = (finite(choice.i) + 1) % count;
  choice.i = next;
  return next;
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

function nextNamed(choice: Record<string, unknown>, names: readonly string[]): string {
  const next = nextOf(choice, names.length);
  return `${next} ${names[next]}`;
}

type SoundOverride = 'blowOffOverride' | 'brakeOverride' | 'limiterOverride';

function soundVariants(
  name: string,
  title: string,
  colour: string,
  names: readonly string[],
  override: SoundOverride,
): TestButton {
  function cycle(choice: Record<string, unknown>): string {
    const variant = nextNamed(choice, names);
    sfx[override] = finite(choice.i);
    return `${title} ${variant}`;
  }
  return { name, title, colour, cycle };
}

/** The last variant leaves the choice to chance, as the game does. */
function nextSpinVoice(choice: Record<string, unknown>): string {
  const variant = nextNamed(choice, PAT_AD);
  sfx.spinOverride = choice.i === PAT_AD.length - 1 ? null : finite(choice.i);
  return `PATINAJ ${variant}`;
}

function nextSlipstream(choice: Record<string, unknown>): string {
  const variant = nextNamed(choice, MPR.on ? DRAFT_ALT_ADMP : DRAFT_ALT_AD);
  lsSet('zq_draftalt', String(choice.i));
  return `🌬 ${variant}`;
}

/** The harness lists its engine sounds by car in the switch: `{ i, profiles: { hatch: [{ ad, lp: […] }, …] } }`. */
function nextEngineSound(choice: Record<string, unknown>): string {
  const listed = isRecord(choice.profiles) && choice.profiles[vehicle.CAR];
  const profiles: unknown[] = Array.isArray(listed) ? listed : [];
  const next = nextOf(choice, profiles.length + 1);
  const profile = profiles[next - 1];
  tryProfile(profile);
  return next === 0 ? '🔊 VARSAYILAN SES' : `🔊 ${next}/${profiles.length} ${(isRecord(profile) && profile.ad) || ''}`;
}

function nextSmoke(): string {
  const now = smokeOverride();
  const version: number | undefined = SMOKE_VERSIONS[now ? SMOKE_VERSIONS.indexOf(now) + 1 : 0];
  Reflect.set(globalThis, '__SMOKE_V', version);
  lsSet('zq_smokev', String(version ?? ''));
  if (!version) return '💨 DUMAN: OTO (efekt seviyesi)';
  return version === 6 ? '💨 LASTIK DUMANI v5 LITE' : `💨 LASTIK DUMANI v${version}`;
}

const BUTTONS: TestButton[] = [
  { name: '__SMOKE_TEST', title: '💨 DUMAN', colour: '#e8eef7', cycle: nextSmoke },
  {
    name: '__GOK_ALT',
    title: 'GOK',
    colour: '#d6e4ff',
    cycle: (choice) => `GOK ${GOK2_AD[nextOf(choice, GOK2_AD.length)]}`,
  },
  { name: '__PAT_ALT', title: 'PATINAJ', colour: '#ffd0e6', cycle: nextSpinVoice },
  soundVariants('__BOV_ALT', 'BOV', '#c9f5da', BOV_AD, 'blowOffOverride'),
  soundVariants('__FREN_ALT', 'FREN', '#ffc4c4', FREN_AD, 'brakeOverride'),
  soundVariants('__KES_ALT', '✂ KESICI', '#ffd3a8', KES_AD, 'limiterOverride'),
  { name: '__SND_ALT', title: '🔊 SES', colour: '#f0c8ff', cycle: nextEngineSound },
  { name: DRAFT_SWITCH, title: '🌬', colour: '#bff5f0', cycle: nextSlipstream },
];

/** Two by two, under the top bar. */
const PLACES = BUTTONS.map((_, index) =>
  R(() => ({
    x: Math.round(0.4 * shell.DW) + 124 * (index % 2),
    y: BAR_Y + BAR_H + 4 + 36 * (index >> 1),
    w: 118,
    h: 30,
  })),
);

/** The slipstream's button stands in the top bar, in a networked race further left and wider. */
function placeOf(button: TestButton): Rect {
  if (button.name !== DRAFT_SWITCH) return PLACES[BUTTONS.indexOf(button)];
  return { x: Math.round(0.4 * shell.DW) + (MPR.on ? 0 : 156), y: BAR_Y + 3, w: MPR.on ? 150 : 118, h: 30 };
}

/** The slipstream can also be tried in a networked race. */
const switchOf = ({ name }: TestButton) =>
  inPlainFreeDrive() || (MPR.on && name === DRAFT_SWITCH) ? testSwitch(name) : null;

/** The buttons of the developer's style switches. */
export function testAltBtnDraw(): void {
  for (const button of BUTTONS) {
    if (!switchOf(button)) continue;
    const place = placeOf(button);
    framed(place, 8, PANEL_FILL, button.colour, 1.5);
    label(button.title, place.x + place.w / 2, place.y + place.h / 2, boldFont(11), button.colour);
  }
}

/** A tap on a developer's button that cycles a sound's or an effect's variants. */
export function testButtonTap(g: Point): boolean {
  const button = BUTTONS.find((one) => inRect(g, placeOf(one)));
  const choice = button && switchOf(button);
  if (choice) showMsg(button.cycle(choice), button.colour, 1.4);
  return Boolean(choice);
}
