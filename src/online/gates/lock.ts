/** The account lock ("kilit"): nothing can be done but to write to the makers. */

import { ev } from '../../account/events';
import { SETV } from '../../account/settingsNote';
import { CLOUD } from '../../account/state';
import { wallNow } from '../../core/clock';
import { inRect, type Point, type Rect } from '../../core/geometry';
import { fieldsOf, own, textOf } from '../../core/json';
import { _L, _T } from '../../i18n/text';
import type { LockReason, Refused } from '../../rules/wire/common';
import { widthOf } from '../../shell/draw/text';
import { wrapText } from '../../shell/draw/textBlocks';
import { boldFont } from '../../shell/fonts';
import { INK } from '../../shell/palette';
import { shell } from '../../shell/state';
import { lsGet, lsRemove, lsSet } from '../../shell/storage';
import { menuButton } from '../../shell/widgets/buttons';
import { feedbackAsk } from '../hooks';
import { GATE, KILIT } from '../state';
import {
  BODY_PITCH,
  centredPanel,
  drawGatePanel,
  gateGeo,
  gateLifted,
  gateLine,
  leaveOnlinePlay,
  PANEL_HEIGHT,
  panelButton,
} from './panel';

const NOTE_SHOWN_MS = 6000;
/** The panel's height without its body. */
const FRAME_HEIGHT = 158;
const SMALLEST_TEXT = 10;

const SUSPENDED = _T('Hesabın askıya alındı');
const BANNED = {
  title: _T('Hesabın yasaklandı'),
  body: _T(
    'Hesabın hileli uygulama kullanımı nedeniyle yasaklandı. Bu uygulamalar cihazının güvenliğini riske atabilir. Yeniden oynamak için hileli uygulamayı kaldırıp oyunu Google Play’den indirmen gerekir. Bu işlem mevcut hesap yasağını kaldırmaz. İhlalin tekrarı kalıcı yasak sebebidir ve cihazının da yasaklanmasına yol açabilir. Hata olduğunu düşünüyorsan bize yaz.',
  ),
};
const REASONS: Record<LockReason, typeof BANNED> = {
  inceleme: {
    title: _T('Hesabın incelemede'),
    body: _T(
      'Hesabında olağan dışı hareket var. Ekibimiz inceliyor; bitene kadar giriş yapamazsın. Hata olduğunu düşünüyorsan bize yaz.',
    ),
  },
  iade: {
    title: SUSPENDED,
    body: _T(
      'Satın alımlarını tekrar tekrar iade ettiğin için hesabın askıya alındı. İade edilen ürünleri kullanmaya devam etmek kurallarımıza aykırı. Hata olduğunu düşünüyorsan bize yaz.',
    ),
  },
  askida: { title: SUSPENDED, body: _T('Hesabın askıya alındı. Hata olduğunu düşünüyorsan bize yaz.') },
  hile: BANNED,
  engel: BANNED,
};

const knownReason = (word: unknown): string => (own(REASONS, word) ? textOf(word) : '');

export function loadLock(): void {
  KILIT.n = knownReason(lsGet('zq_kilit_n'));
}

/** Keeps the lock's reason ("neden"). */
function kilitNeden(word: unknown): void {
  KILIT.n = knownReason(word);
  if (KILIT.n) lsSet('zq_kilit_n', KILIT.n);
  else lsRemove('zq_kilit_n');
}

/** Raises the lock, also for the launches to come. */
export function kilitAc(): void {
  GATE.kapi = true;
  if (KILIT.on) return;
  KILIT.on = true;
  KILIT.uid = CLOUD.uid;
  lsSet('zq_kilit', KILIT.uid);
  leaveOnlinePlay();
  ev('hesap_kilit');
}

/** Lifts the lock. */
export function kilitKaldir(): void {
  lsRemove('zq_kilit');
  kilitNeden('');
  if (!KILIT.on) return;
  KILIT.on = false;
  KILIT.uid = '';
  gateLifted();
}

/** Whether this device ("yerel": local) remembers its account as locked. */
export const kilitYerel = (): boolean => CLOUD.uid !== '' && lsGet('zq_kilit') === CLOUD.uid;

/** True when a reply ("yanıt") says that the account is locked; the lock is then up. */
export function kilitYanit(status: number, body: unknown): boolean {
  const { error, k } = fieldsOf<Refused>(body);
  if (status !== 401 || error !== 'kilit') return false;
  kilitNeden(k);
  kilitAc();
  return true;
}

interface LockLayout extends Rect {
  title: string;
  titleSize: number;
  lines: readonly string[];
  size: number;
  pitch: number;
}

const lockTexts = () => own(REASONS, KILIT.n) ?? BANNED;
const kilitBanGovde = (): string => _L(lockTexts().body);

/** A review keeps the usual panel. The others' grows with their text, which shrinks once the screen is full. */
function kilitBanGeo(usual: Rect): LockLayout {
  const title = `🔒 ${_L(lockTexts().title)}`;
  const body = kilitBanGovde();
  if (KILIT.n === 'inceleme') {
    const lines = wrapText(body, usual.w - 48, 13).slice(0, 4);
    return { ...usual, title, titleSize: 19, lines, size: 13, pitch: BODY_PITCH };
  }
  const w = Math.min(640, shell.DW - 32);
  const heightAt = (size: number) => FRAME_HEIGHT + wrapText(body, w - 48, size).length * (size + 5);
  let [size, titleSize] = [13, 19];
  while (size > SMALLEST_TEXT && heightAt(size) > shell.DH - 24) size--;
  while (titleSize > SMALLEST_TEXT && widthOf(title, boldFont(titleSize)) > w - 40) titleSize--;
  const panel = centredPanel(w, Math.max(PANEL_HEIGHT, heightAt(size)));
  return { ...panel, title, titleSize, lines: wrapText(body, w - 48, size), size, pitch: size + 5 };
}

export const kilitBtn = (usual: Rect): Rect => panelButton(kilitBanGeo(usual));

/** What became of the appeal is told on the settings' note line, which cannot be seen from here. */
export function lockStep(): void {
  if (!SETV.note || SETV.note === KILIT.sonNot) return;
  KILIT.sonNot = SETV.note;
  KILIT.notT = wallNow();
}

export function drawKilit(usual: Rect): void {
  const panel = kilitBanGeo(usual);
  drawGatePanel(panel, INK.grey, 0.96);
  gateLine(panel, 44, panel.title, panel.titleSize, INK.white, true);
  for (const [i, line] of panel.lines.entries()) gateLine(panel, 80 + panel.pitch * i, line, panel.size, INK.white);
  menuButton(panelButton(panel), _L('✉ BİZE YAZIN'), INK.teal, 14);
  if (wallNow() - KILIT.notT < NOTE_SHOWN_MS) gateLine(panel, panel.h - 14, KILIT.sonNot, 11, INK.gold, true);
}

export function lockTap(g: Point): void {
  if (inRect(g, kilitBtn(gateGeo()))) feedbackAsk();
}
