/** The status server's campaign: an old app is asked to update, once per installation and for two minutes at most. */

import { mpFetchJson } from '../../account/server';
import { wallNow } from '../../core/clock';
import { inRect, type Point } from '../../core/geometry';
import { attempt } from '../../core/guard';
import { fieldsOf, finite } from '../../core/json';
import { apkSurum, apkSurumValid } from '../../host/appBuild';
import { _L } from '../../i18n/text';
import { GAME_VC } from '../../rules/build';
import type { GateCampaign, GateHitBody, GateReply } from '../../rules/wire/status';
import { SV_BASE } from '../../shell/build';
import { onScreen } from '../../shell/navigation';
import { INK } from '../../shell/palette';
import { lsGet, lsSet } from '../../shell/storage';
import { menuButton } from '../../shell/widgets/buttons';
import { postStatus } from '../presence/statusServer';
import { GATE } from '../state';
import { callStore, gateEski, hasStore } from '../updates/store';
import { drawGatePanel, gateFooter, gateGeo, gateLine, gateRelease, HINT_INK, kapiTuret } from './panel';

const GATE_URL = `${SV_BASE}/api/gate-once`;
const GATE_MS = 2500;
const GATE_SEEN = 'zq_gate_once_v1';
const LONGEST_SHOWN_MS = 120_000;
const ASK_AGAIN_MS = 10_000;
const LONGEST_CAMPAIGN_MS = 86_400_000;

/** The campaign in an answer; null unless all of it is sound. */
export function gatePolicy(answer: unknown): GateCampaign | null {
  const { ok, policy, minApk, campaign, expiresAt: end } = fieldsOf<GateReply>(answer);
  const expiresAt = finite(end);
  const left = expiresAt - wallNow();
  if (ok !== true || policy !== 'once-v1' || !apkSurumValid(minApk)) return null;
  if (typeof campaign !== 'string' || !/^[\w-]{1,64}$/.test(campaign)) return null;
  return Number.isSafeInteger(expiresAt) && left > 0 && left <= LONGEST_CAMPAIGN_MS
    ? { minApk, campaign, expiresAt }
    : null;
}

/** The running campaign, if it is told in time and concerns this app. */
async function gateRequest(): Promise<GateCampaign | null> {
  const asked = wallNow();
  const url = `${GATE_URL}?policy=once-v1&ts=${asked}`;
  const found = gatePolicy(await mpFetchJson(url, { cache: 'no-store' }, GATE_MS).catch(() => null));
  return found && wallNow() - asked < GATE_MS && gateEski(found.minApk) ? found : null;
}

/** An installation that cannot keep the mark would be asked at every launch, and so is never asked. */
const gateSeen = (): boolean => attempt(() => localStorage.getItem(GATE_SEEN) !== null, true);
const gateRemember = (): boolean => lsSet(GATE_SEEN, '1') && lsGet(GATE_SEEN) === '1';

function raiseFor(found: GateCampaign | null): void {
  if (!found || GATE.admitted || !onScreen('menu') || document.hidden || !gateRemember()) {
    gateRelease();
    return;
  }
  const { minApk, campaign, expiresAt } = found;
  const until = Math.min(expiresAt, wallNow() + LONGEST_SHOWN_MS);
  Object.assign(GATE, { minApk, campaign, until, poll: wallNow() + ASK_AGAIN_MS, kapi: true });
}

/** Asks ("sor"), in the first frame of a launch. */
export function gateSor(): void {
  if (GATE.sordu) return;
  GATE.sordu = true;
  if (!hasStore() || gateSeen() || !onScreen('menu')) gateRelease();
  else void gateRequest().then(raiseFor);
}

async function askAgain(): Promise<void> {
  GATE.busy = true;
  GATE.poll = wallNow() + ASK_AGAIN_MS;
  const found = await gateRequest();
  GATE.busy = false;
  if (found?.campaign === GATE.campaign && found.minApk === GATE.minApk) {
    GATE.until = Math.min(GATE.until, found.expiresAt);
  } else gateRelease();
}

export function gateTick(): void {
  if (!GATE.kapi || kapiTuret()) return;
  if (wallNow() >= GATE.until) gateRelease();
  else if (!GATE.busy && wallNow() >= GATE.poll) void askAgain();
}

/** Reports ("bildir"), once a launch, that an update gate is on show. */
export function gateBildir(): void {
  if (GATE.bildirdi) return;
  GATE.bildirdi = true;
  const hit: GateHitBody = { apk: apkSurum() ?? 0, vc: GAME_VC };
  void postStatus('gate-once/hit', hit);
}

export function drawOneTimeGate(): void {
  const panel = gateGeo();
  drawGatePanel(panel, INK.gold);
  gateLine(panel, 46, `⚠ ${_L('Güncelleme gerekli')}`, 19, INK.gold, true);
  gateLine(panel, 92, _L('Yeni sürüm için Google Play’den güncelle.'), 13, INK.white);
  gateLine(panel, 120, _L('Tek seferlik uyarı. Yeniden açınca oyuna girebilirsin.'), 11, HINT_INK);
  menuButton(panel.btn, _L('GÜNCELLE'), INK.teal, 15);
  menuButton(panel.later, _L('ŞİMDİ DEĞİL'), INK.grey, 13);
  gateFooter(panel, _L('Güncelleme Google Play üzerinden yapılır.'));
}

export function oneTimeGateTap(g: Point): void {
  const { btn, later } = gateGeo();
  if (inRect(g, later) || (inRect(g, btn) && !callStore())) gateRelease();
}
