/** The hard ("sert") gate before an app that is too old to play. Every doubt lets the player in. */

import { askServer, hasAccount, sendOnLeaving } from '../../account/server';
import { UPDN } from '../../account/state';
import { eventPacket } from '../../account/telemetry';
import { wallNow } from '../../core/clock';
import { inRect, type Point, type Rect } from '../../core/geometry';
import { numberFrom, textOf, wholeFrom } from '../../core/json';
import { apkSurum } from '../../host/appBuild';
import { deviceProbe } from '../../host/bridges';
import { _L } from '../../i18n/text';
import { GAME_VC } from '../../rules/build';
import type { FeedbackBody } from '../../rules/wire/reports';
import { wrapText } from '../../shell/draw/textBlocks';
import { onScreen } from '../../shell/navigation';
import { INK } from '../../shell/palette';
import { lsGet, lsSet } from '../../shell/storage';
import { menuButton } from '../../shell/widgets/buttons';
import { GATE, SERT } from '../state';
import { callStore, canUpdateTo, storeStayedShut } from '../updates/store';
import { drawGatePanel, gateBody, gateFooter, gateGeo, gateLifted, gateLine, HINT_INK, panelButton } from './panel';

/** From a report that the store shows no update to the exemption ("muaf"). */
const KAPI_MUAF_MS = 3_600_000;
const CHECK_EXEMPTION_MS = 2000;
const NOTE_SHOWN_MS = 6000;
/** A time of a press that is long past: the next frame lets the player in. */
const LONG_AGO = 1;

/** Whether the gate is required ("gerekli"). */
export const sertKapiGerekli = (): boolean => canUpdateTo(UPDN.apkmin);

function kapiMuafKaydet(): void {
  const json = eventPacket([
    ['kapi_muaf', 0],
    [`kapi_apk${apkSurum() ?? 0}`, 0],
  ]);
  if (!sendOnLeaving('/ev', json)) void askServer('/ev', { json, anonymous: true, keepalive: true });
}

/** Whether this installation is exempt from this floor. A report counts only for the floor under which it was made. */
function sertKisiselMuaf(): boolean {
  const floor = String(UPDN.apkmin);
  const exemptFrom = lsGet('zq_kapimuaf');
  if (exemptFrom === floor) return true;
  if (exemptFrom) {
    lsSet('zq_kapimuaf', '');
    lsSet('zq_kapibld', '');
    return false;
  }
  // Older builds noted only that there was a report.
  if (lsGet('zq_kapibld') === '1' && !lsSet('zq_kapibld', String(wallNow()))) return false;
  const reported = numberFrom(lsGet('zq_kapibld'));
  if (reported <= 0 || wallNow() - reported < KAPI_MUAF_MS || !lsSet('zq_kapimuaf', floor)) return false;
  kapiMuafKaydet();
  return true;
}

function exemptionCameDue(): boolean {
  if (wallNow() - SERT.kmT < CHECK_EXEMPTION_MS) return false;
  SERT.kmT = wallNow();
  return sertKisiselMuaf();
}

export function sertKapiTick(): void {
  if (SERT.on) {
    if (!storeStayedShut(SERT, wallNow()) && !exemptionCameDue()) return;
    SERT.on = false;
    SERT.muaf = true;
    gateLifted();
  } else if (!SERT.muaf && onScreen('menu') && sertKapiGerekli()) {
    if (sertKisiselMuaf()) SERT.muaf = true;
    else SERT.on = GATE.kapi = true;
  }
}

function sertNot(text: string): void {
  SERT.not = text;
  SERT.notT = wallNow();
}

async function sendReport(): Promise<string> {
  const apk = apkSurum() ?? 0;
  const device = deviceProbe();
  const model = textOf(device.model);
  const txt = `[KAPI apk${apk}] update-not-showing sdk${wholeFrom(device.sdk)} · ${model.slice(0, 40)}`;
  const report: FeedbackBody = { txt, vc: GAME_VC, apk, model };
  const { status, body } = await askServer('/feedback', { json: report });
  if (!status) return _L('Gönderilemedi — internetini kontrol et.');
  if (!body?.ok && body?.error !== 'rate') return _L('Gönderilemedi — biraz sonra tekrar dene.');
  SERT.bildirN = true;
  lsSet('zq_kapibld', String(wallNow()));
  return _L('Bildirimin alındı, teşekkürler! Play Store’u kapatıp açmayı dene.');
}

/** Reports that the store shows no update. The panel has no button for it. */
export async function sertBildir(): Promise<void> {
  if (SERT.gonder) return;
  if (SERT.bildirN || lsGet('zq_kapibld')) {
    sertNot(_L('Zaten bildirdin, teşekkürler! Play Store’u kapatıp açmayı dene.'));
  } else if (hasAccount()) {
    SERT.gonder = true;
    sertNot(_L('Gönderiliyor…'));
    sertNot(await sendReport());
    SERT.gonder = false;
  } else sertNot(_L('Mesaj göndermek için internet gerekiyor.'));
}

export const sertBtn = (panel: Rect): Rect => panelButton(panel);

export function drawHardGate(): void {
  const panel = gateGeo();
  drawGatePanel(panel, INK.teal);
  gateLine(panel, 46, `🚀 ${_L('Yeni sürüm seni bekliyor!')}`, 19, INK.teal, true);
  const body = _L('Yeni iyileştirmeler seni bekliyor! Oynamaya devam etmek için Google Play’den güncelle.');
  const hintTop = 90 + gateBody(panel, body);
  const hint = wrapText(_L('Güncellemeyi göremiyorsan Play Store’u kapatıp tekrar açabilirsin.'), panel.w - 48, 11);
  for (const [i, line] of hint.slice(0, 2).entries()) gateLine(panel, hintTop + 15 * i, line, 11, HINT_INK);
  menuButton(sertBtn(panel), _L('GÜNCELLE'), INK.teal, 15);
  if (wallNow() - SERT.notT < NOTE_SHOWN_MS) gateLine(panel, panel.h - 16, SERT.not, 11, INK.gold, true);
  else gateFooter(panel, _L('Güncelleme Google Play üzerinden yapılır.'));
}

export function hardGateTap(g: Point): void {
  if (!inRect(g, sertBtn(gateGeo()))) return;
  SERT.basT = wallNow();
  SERT.gizlendi = false;
  if (!callStore()) SERT.basT = LONG_AGO;
}
