/** The strip on the menu that tells of an update, and offers the one thing to do about it. */

import { saveUnsent, yenilemeUygula } from '../../account/restart';
import { cloudSonraYukle, KAYIT_BEKLE } from '../../account/saveWait';
import { surkDurum } from '../../account/signing';
import { SURK, UPDN } from '../../account/state';
import { rstKaydet } from '../../account/telemetry';
import { monoNow, wallNow } from '../../core/clock';
import type { Rect } from '../../core/geometry';
import { guard } from '../../core/guard';
import { MP } from '../../drive/racers';
import { bridges } from '../../host/bridges';
import { percentText } from '../../i18n/figures';
import { _L, _T } from '../../i18n/text';
import { LIG_ONAY } from '../../league/state';
import { mpVerBlocked } from '../../multiplayer/versionFloor';
import { GAME_VC } from '../../rules/build';
import { R } from '../../shell/canvas';
import { framed } from '../../shell/draw/panels';
import { box, polygon } from '../../shell/draw/shapes';
import { fittedFont, label } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { onScreen } from '../../shell/navigation';
import { INK } from '../../shell/palette';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { cloudGizlendi } from '../cloud/pacing';
import { updFaz, updYuzde } from './manifest';
import { updOpenStore } from './store';

/** The time that the native shell gets to begin fetching a newer build. */
const STUCK_AFTER_MS = 45_000;
/**
 * Head start for the save sent by cloudGizlendi, before saveAndApply goes on to wait for it.
 */
const PUSH_LEAVES_MS = 700;
/** If the game still runs by then, the button works again. */
const APPLY_OVERDUE_MS = 15_000;
const HALF_TURN_MS = 700;
const SAND = '#ffd9a8';

/** It stands beside the menu's title. */
const TITLE_END = 340;
/**
 * Centred, unless that would run into the title: at a width of 1280 x is 440, but at 1000 the
 * centred 300 gives way to 340.
 */
export const UPD_BAR = R((): Rect => ({ x: Math.max(TITLE_END, shell.DW / 2 - 200), y: 96, w: 400, h: 40 }));

/**
 * On the menu, with no online race running or being searched for and no league confirmation up; an
 * update may interrupt nothing else.
 */
const idle = (): boolean => onScreen('menu') && !MP.active && !MP.searching && !LIG_ONAY.on;

/** Goes on only if the player has begun nothing meanwhile. */
const whileIdle = (step: () => void) => () => {
  // Checked when the callback runs, not when it is made. Giving up clears basT, which frees the
  // button and stops its hourglass.
  if (idle()) step();
  else UPDN.basT = 0;
};

/**
 * A false result means that the update was not applied, so the button is released at once instead
 * of at the overdue timer.
 */
function apply(): void {
  rstKaydet('upd');
  if (!yenilemeUygula(() => bridges.ZQUPD?.apply?.())) UPDN.basT = 0;
}

/**
 * basT is both the lock against a second press and the start of the hourglass. The save is pushed,
 * 700 ms later the wait for it begins, and then the update is applied. Idleness is checked before
 * the wait and again after it, because the player may start a race during either.
 */
function saveAndApply(): void {
  if (UPDN.basT) return;
  UPDN.basT = wallNow();
  guard(cloudGizlendi);
  const waitForSave = whileIdle(() => cloudSonraYukle(whileIdle(apply)));
  setTimeout(waitForSave, PUSH_LEAVES_MS);
  // Runs whatever became of the steps above, so a stalled save or update cannot block the button
  // for longer than 15 s.
  setTimeout(() => (UPDN.basT = 0), APPLY_OVERDUE_MS);
}

/**
 * A shell without a restart call gets a plain page reload.
 */
function restart(): void {
  rstKaydet('bekliyor');
  yenilemeUygula(() => (bridges.ZQUPD?.restart ? bridges.ZQUPD.restart() : location.reload()));
}

/**
 * Waits only if something is unsent and KAYIT_BEKLE.kilit is not set; otherwise it restarts at
 * once. Unlike saveAndApply it does not touch basT, so its button shows no hourglass.
 */
function saveAndRestart(): void {
  if (saveUnsent() && !KAYIT_BEKLE.kilit) cloudSonraYukle(restart);
  else restart();
}

/**
 * Without a button the banner only informs, though it still uses up taps.
 */
interface Banner {
  text: string;
  button?: { label: string; press(): void };
}

const TO_STORE = { label: _T('MAĞAZA'), press: updOpenStore };
const RENEW = { label: _T('YENİLE'), press: saveAndRestart };

/** Downloaded; downloading; refused by the server (offline, an old app, else); too old for online play; stuck. */
const BANNERS = {
  hazir: {
    text: _T('🔄 Yeni sürüm hazır — menüdeyken dokun, yenilensin'),
    button: { label: _T('GÜNCELLE'), press: saveAndApply },
  },
  iniyor: { text: _T('🔄 Güncelleme iniyor  %') },
  surum_ag: { text: _T('🔄 Güncellemek için internete bağlan') },
  surum_magaza: { text: _T("🔄 Mağaza'dan güncelle"), button: TO_STORE },
  surum: { text: _T('🔄 Güncelle — dokun'), button: RENEW },
  magaza: { text: _T('🔄 Çevrimiçi için güncelleme şart'), button: TO_STORE },
  bekliyor: { text: _T('🔄 Güncelleme bekliyor — dokun, yeniden başlatsın'), button: RENEW },
} satisfies Record<string, Banner>;

/**
 * The manifest must name a newer build while the updater reports no phase. With t0 at 10,000 the
 * banner can appear from 55,000 on, in monotonic ms.
 */
const updStuck = (): boolean => UPDN.vc > GAME_VC && monoNow() - UPDN.t0 >= STUCK_AFTER_MS && updFaz() === 'none';

/** The banner's state ("durum"); empty while there is none. */
export function updDurum(): keyof typeof BANNERS | '' {
  // The order is the priority: a build that is ready or coming down outranks a refusal, and that
  // outranks the floor for online play. Being stuck comes last. readyT keeps the time at which
  // readiness was first seen, however often this is called.
  if (updFaz() === 'ready') {
    UPDN.readyT ||= wallNow();
    return 'hazir';
  }
  if (updFaz() === 'down') return 'iniyor';
  if (SURK.red) return surkDurum();
  if (mpVerBlocked()) return 'magaza';
  return updStuck() ? 'bekliyor' : '';
}

/** True when there is a banner, which then has used the tap. */
export function updNagTap(): boolean {
  // No point is passed in, so the caller has to know already that the tap fell on UPD_BAR.
  const state = updDurum();
  const banner: Banner | null = state ? BANNERS[state] : null;
  banner?.button?.press();
  return banner !== null;
}

function drawHourglass(x: number, y: number): void {
  const { ctx } = shell;
  ctx.save();
  ctx.translate(x, y);
  // Half a turn every 700 ms since the press: after 350 ms it stands at a quarter turn.
  ctx.rotate((Math.PI * (wallNow() - UPDN.basT)) / HALF_TURN_MS);
  // The corners run top left, top right, bottom left, bottom right, so the outline crosses itself
  // in the middle and forms two triangles.
  polygon(SAND, [-6, -8, 6, -8, -6, 8, 6, 8]);
  box(SAND, -7, -10, 14, 2);
  box(SAND, -7, 8, 14, 2);
  ctx.restore();
}

function drawButton(text: string, waiting: boolean): void {
  const { x, y, w } = UPD_BAR;
  framed({ x: x + w - 106, y: y + 7, w: 96, h: 26 }, 8, waiting ? '#7a5a36' : INK.orange);
  if (waiting) drawHourglass(x + w - 58, y + 20);
  else label(text, x + w - 58, y + 20, boldFont(12), '#1a1206', 'center', 88);
}

export function drawUpdNag(): void {
  const state = updDurum();
  if (!state) return;
  const { ctx } = shell;
  const { text, button }: Banner = BANNERS[state];
  const shown = state === 'iniyor' ? percentText(updYuzde(), _L(text)) : _L(text);
  // Width left for the text: 400 - 14 - 118 = 268 beside a button, which begins 106 from the right
  // edge, and 372 without one.
  const room = UPD_BAR.w - 14 - (button ? 118 : 14);
  ctx.save();
  framed(UPD_BAR, 12, 'rgba(58,36,18,0.94)');
  // Swings between 0.62 and 1. Only the outline pulses, as alpha is back at 1 before the text and
  // button are drawn.
  ctx.globalAlpha = 0.62 + 0.38 * (0.5 + 0.5 * Math.sin(3 * S.time));
  framed(UPD_BAR, 12, '', INK.orange, 2);
  ctx.globalAlpha = 1;
  label(shown, UPD_BAR.x + 14, UPD_BAR.y + 20, fittedFont(shown, room, 13, 9, 1), '#ffb057', 'left', room);
  if (button) drawButton(_L(button.label), state === 'hazir' && UPDN.basT > 0);
  ctx.restore();
}
