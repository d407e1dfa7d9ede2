/** Buttons that cycle an effect's variants. Each shows only while a test harness has set up its switch. */

import { sfx } from '../../audio/sfx/state';
import type { Point } from '../../core/geometry';
import { inRect } from '../../core/geometry';
import { finite } from '../../core/json';
import { MPR } from '../../multiplayer/state';
import { R } from '../../shell/canvas';
import { boldFont } from '../../shell/fonts';
import { testButtonTap } from '../../shell/hooks';
import { shell } from '../../shell/state';
import { lsSet } from '../../shell/storage';
import { inPlainFreeDrive, testSwitch } from '../../shell/testSwitches';
import { showMsg } from '../fx/message';
import { SMOKE_VERSIONS, smokeOverride } from '../fx/smoke/version';
import { testAltBtnDraw } from '../hooks';
import { BAR_H, BAR_Y } from '../layout';
import { label } from '../paint';
import { GOK2_AD } from '../world/storm/ceiling';
import { framed, PANEL } from './style';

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

function nextSpinVoice(choice: Record<string, unknown>): string {
  sfx.spinOverride = nextOf(choice, 8);
  return `PATINAJ ${sfx.spinOverride}`;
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
  { name: '__DRAFT_ALT', title: '🌬', colour: '#bff5f0', cycle: (choice) => `🌬 ${nextOf(choice, 6)}` },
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

/** The slipstream can also be tried in a networked race. */
const switchOf = ({ name }: TestButton) =>
  inPlainFreeDrive() || (MPR.on && name === '__DRAFT_ALT') ? testSwitch(name) : null;

testAltBtnDraw.define(function testAltBtnDraw(): void {
  for (let index = 0; index < BUTTONS.length; index++) {
    const button = BUTTONS[index];
    const place = PLACES[index];
    if (!switchOf(button)) continue;
    framed(place, 8, PANEL, button.colour, 1.5);
    label(button.title, place.x + place.w / 2, place.y + place.h / 2, boldFont(11), button.colour);
  }
});

testButtonTap.define(function testButtonTap(g: Point): boolean {
  const button = BUTTONS[PLACES.findIndex((place) => inRect(g, place))];
  const choice = button && switchOf(button);
  if (choice) showMsg(button.cycle(choice), button.colour, 1.4);
  return Boolean(choice);
});
