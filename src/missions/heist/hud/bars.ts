/** The panel's bars in each phase. A phase gives back the colour of the panel's border. */

import { clamp, clamp01 } from '../../../core/math';
import { gaugePercent, secondsText } from '../../../i18n/figures';
import { _L, _T } from '../../../i18n/text';
import { spdN, spdU } from '../../../i18n/units';
import { disc, plate, polygon } from '../../../shell/draw/shapes';
import { KMH_PER_MS } from '../../../vehicle/constants';
import { S } from '../../../vehicle/state';
import { CHASE_COL } from '../../chase/helpers';
import { blink } from '../../chase/view';
import { msn3SavurOpp } from '../container/swing';
import { msn3Ekip } from '../crew';
import { msn3HookCond } from '../hook/condition';
import { msn3HookCursor } from '../hook/press';
import { msn3Hint } from '../log';
import { msn3CatchLim } from '../police/catching';
import { msn3PolGap } from '../police/gap';
import { msn3Kv } from '../rating';
import { MSN3 } from '../state';
import { MSN3_CFG as C } from '../tuning.data';
import type { HookCond, HookPress, Phase } from '../types';
import { drawSwingChip } from './buttons';
import { barRect, CALM_BORDER as CALM, msn3BarLbl, msn3Lbl, panelRect, stretch, TRACK } from './layout';

/** The metres that the gap's bar and the rear radar span. */
const GAUGE = 40;
const RADAR = 150;
/** Farther police are no longer counted, m. */
const FAR = 400;

/**
 * Stops at zero, as a timer may overrun its limit by part of a frame.
 */
const seconds = (left: number): string => secondsText(Math.max(0, left), 1);

function gapText({ why, gap, dv, laneOk }: HookCond): string {
  const inPlace = laneOk && gap >= C.hookMin && gap <= C.hookMax;
  // The speed difference shows only once lane and distance are right, since until then the
  // instruction is about those. A negative number brings its own minus sign.
  const tooFast = inPlace && Math.abs(dv) > C.hookDv ? ` · Δv ${dv > 0 ? '+' : ''}${spdN(dv)}` : '';
  const waits = MSN3.hookCool > 0 || MSN3.gyzBek ? ' · ⏳' : '';
  return `${_L(why)} · ${Math.round(Math.max(0, gap))} m${tooFast}${waits}`;
}

/** The cursor runs over the green zone while the button is held. */
function msn3DrawHookBar(hook: HookPress): void {
  const r = barRect(1);
  plate(TRACK, r.x, r.y, r.w, r.h, 5);
  // Both zones are centred on 0.5, as in msn3HookRelease. The narrower, brighter one is painted
  // second, or the wide one would cover it.
  stretch('rgba(84,196,122,0.45)', r, 0.5 - C.hookGreen, 0.5 + C.hookGreen);
  stretch('rgba(84,196,122,0.95)', r, 0.5 - C.hookPerfect, 0.5 + C.hookPerfect);
  msn3Lbl(_L('yeşilde bırak'), r);
  // Uses the same function as msn3HookTick, so the player sees the cursor that he is judged by.
  plate('#fff', r.x + r.w * msn3HookCursor(hook) - 2, r.y - 3, 4, r.h + 6, 2);
}

function catchUp(): string {
  // Takes the tick's last measurement and measures afresh only when there is none yet.
  const condition = MSN3.hookWin ?? msn3HookCond();
  const colour = condition.ok && !MSN3.gyzBek ? CHASE_COL.good : CHASE_COL.caution;
  const r = barRect(0);
  plate(TRACK, r.x, r.y, r.w, r.h, 5);
  stretch('rgba(84,196,122,0.38)', r, C.hookMin / GAUGE, C.hookMax / GAUGE);
  // On a 40 m scale a gap of 10 m sits at a quarter. Anything beyond, such as the 1e9 of a missing
  // lorry, stays at the right end.
  const marker = r.x + r.w * clamp01(condition.gap / GAUGE);
  plate(colour, marker - 2, r.y - 2, 4, r.h + 4, 2);
  msn3Lbl(gapText(condition), r);
  // This function also serves 'yetis', where no press can be open.
  if (MSN3.hook && MSN3.ph === 'kanca') msn3DrawHookBar(MSN3.hook);

  const panel = panelRect();
  for (let i = 0; i < MSN3.miss; i++) disc(CHASE_COL.alarm, panel.x + panel.w - 10 - 9 * i, panel.y + panel.h + 6, 3);
  return colour;
}

function brake(): string {
  const braking = S.brake >= C.frenNeed;
  // Stays full while the hook flies, because msn3FrenTick doesn't run the clock then. Afterwards
  // it drains: 1 s gone of a limit of 4 would leave 0.75.
  const left = MSN3.hk?.st === 'fly' ? 1 : MSN3.fren ? 1 - MSN3.fren.t / msn3Kv('frenMaxT') : 0;
  msn3BarLbl(barRect(0), left, braking ? CHASE_COL.good : CHASE_COL.warn, _L('🛑 FRENE BAS!'));
  if (braking) return CHASE_COL.good;
  return blink(12) ? CHASE_COL.alarm : CHASE_COL.caution;
}

function drop(): string {
  // A rope counts once it has reached 1; one still on its way out has a smaller value.
  const tied = MSN3.K?.ropes.filter((out) => out >= 1).length ?? 0;
  const down = MSN3.K?.drop?.st === 'ground';
  const text = down ? `${_L('🔗 BAĞLANDI')} ×${tied}` : _L('📦 KONTEYNER KAYIYOR!');
  msn3BarLbl(barRect(0), (MSN3.cine?.t ?? 0) / (C.hookCineT + C.dropPassWait), '#2f7fb0', text);
  return CHASE_COL.squeeze;
}

function drawRadar(): void {
  const gap = msn3PolGap();
  const colour = gap < 25 ? '#d63a2f' : gap < 60 ? '#c9952b' : '#2e6f9e';
  // Beyond 400 m it reads "400+". A negative gap, with the police level with the load or past its
  // rear, is shown down to -99.
  const text = gap > FAR ? `${FAR}+` : `${Math.round(Math.max(-99, gap))}`;
  // The bar fills as the police close in: 150 m or more is empty, 75 m half, 0 and below full.
  msn3BarLbl(barRect(1), 1 - clamp01(gap / RADAR), colour, `🚓 ${text} m`);
}

function drawCatch(): void {
  const limit = msn3CatchLim();
  const colour = blink(14) ? CHASE_COL.alarm : '#b3262b';
  // The bar grows while the figure shrinks: 0.6 s on a limit of 2 fills 0.3 and reads 1.4.
  msn3BarLbl(barRect(1), MSN3.catchT / limit, colour, `🚨 ${_L('YAKALANMA')} ${seconds(limit - MSN3.catchT)}`);
}

/** The container's speed, and under it everybody's. */
function drawSpeeds(): void {
  const r = barRect(2);
  const v = MSN3.K?.v ?? 0;
  const text = `${_L('KONTEYNER')} ${spdN(v * KMH_PER_MS)} ${spdU()}`;
  msn3BarLbl(r, v / MSN3.vL, MSN3.slowWarn ? '#c9952b' : '#6a5a2a', text);
  for (const member of msn3Ekip()) {
    // Same scale as the bar, so a marker to the right of its end means a car faster than the
    // container.
    const x = r.x + r.w * clamp(member.v / MSN3.vL, 0, 1);
    const colour = member.rol !== 'bot' ? '#fff' : member.stumble > 0 ? CHASE_COL.warn : CHASE_COL.squeeze;
    // A triangle under the bar, its tip one pixel inside the lower edge.
    polygon(colour, [x - 4, r.y + r.h + 5, x + 4, r.y + r.h + 5, x, r.y + r.h - 1]);
  }
}

function pull(): string {
  msn3BarLbl(barRect(0), MSN3.prog, '#2e8b57', `${_L('KAÇIŞ')} ${gaugePercent(Math.round(MSN3.prog * 100))}`);
  // Both use row 1, so the radar gives way while the catch timer runs.
  if (MSN3.catchOn) drawCatch();
  else drawRadar();
  drawSpeeds();
  // No swing is offered during the winning scene, even if a police car is in reach.
  const chance = MSN3.winCine ? null : msn3SavurOpp();
  if (chance) {
    msn3Hint('savur', _T('▲▼ şerit değiştir → konteyner polise savrulur'), 2);
    drawSwingChip(chance.dir);
  }
  // Being caught outranks a swing chance or a slow container in the border's colour.
  if (MSN3.catchOn) return CHASE_COL.alarm;
  return chance || MSN3.slowWarn ? CHASE_COL.warn : CALM;
}

function radio(): string {
  // Rounded up, so 2.1 s left shows 3, and 0 appears only when the time is up.
  const text = `${_L('TELSİZ')} ${Math.max(0, Math.ceil(MSN3.radioT))}`;
  msn3BarLbl(barRect(0), MSN3.radioT / C.radioT, '#4b5563', text);
  return CALM;
}

/**
 * A phase that isn't listed gives undefined, so a caller has to check before calling.
 */
export const BARS: Partial<Record<Phase, () => string>> = {
  radio,
  yetis: catchUp,
  kanca: catchUp,
  fren: brake,
  drop,
  pull,
};
