/** Maintenance ("bakım"): learnt from the manifest, a gate as soon as no race runs, and a restart when it is over. */

import { ev } from '../../account/events';
import { BAKIM, bakimAktif } from '../../account/maintenance';
import { hasAccount } from '../../account/server';
import { oyunSimdi } from '../../account/serverDay';
import { CLOUD } from '../../account/state';
import { rstKaydet } from '../../account/telemetry';
import { markUnsaved } from '../../account/unsaved';
import { wallNow } from '../../core/clock';
import { attempt, guard } from '../../core/guard';
import { fieldsOf } from '../../core/json';
import { MP } from '../../drive/racers';
import { bridges } from '../../host/bridges';
import type { Maintenance } from '../../rules/wire/status';
import { onScreen } from '../../shell/navigation';
import { logoAtlaIsaretle, RST_BEKCI_MS } from '../../shell/restart';
import { lsGet, lsRemove, lsSet } from '../../shell/storage';
import { S } from '../../vehicle/state';
import { cloudGizlendi } from '../cloud/pacing';
import { GATE } from '../state';
import { type ManifestFields, readManifest, takeMapSwitch } from '../updates/mirrors';
import { gateLifted, leaveOnlinePlay } from './panel';

const HOUR_MS = 3_600_000;
/** Between polls, while it is announced and otherwise. */
const BAKIM_POLL_MS = 30_000;
const BAKIM_IDLE_MS = 300_000;
/** An end further ahead, or further back, is not believed. */
const BAKIM_TAVAN_MS = 48 * HOUR_MS;
const BAKIM_ESKI_MS = 6 * HOUR_MS;
/** After so many failed polls it counts as over: a broken mirror must not keep players out. */
const BAKIM_HATA_N = 6;
const BAKIM_FETCH_MS = 10_000;
/** Attempts to restart: how far apart, and how many before the player has to press the button. */
const BAKIM_RST_MS = 10_000;
const BAKIM_RST_N = 3;
/** The time that the last push gets to leave. */
const PUSH_LEAVES_MS = 800;

/** A save that the restart has cut off goes with this launch's first push. */
export function loadMaintenance(): void {
  if (lsGet('zq_bakim_dirty') !== '1') return;
  lsRemove('zq_bakim_dirty');
  markUnsaved();
}

/** Whether a developer's pass is valid ("geçerli") for this maintenance. */
const bakimGecerli = (id: string): boolean => lsGet('zq_bakim_gec') === id;

/** Whether a race ("yarış") is on. Only on the dyno does the engine count: a race that is left leaves it running. */
const bakimYaris = (): boolean => onScreen('game', 'ghost') || (onScreen('dyno') && S.running) || MP.active;

function raise(): void {
  BAKIM.kapi = GATE.kapi = true;
}

/** Without a network either way would swap the game for the browser's error page. */
function reloadPage(): void {
  setTimeout(() => navigator.onLine && location.reload(), 1500);
  setTimeout(() => navigator.onLine && location.replace(location.href), 2500);
}

function restartDidNotCome(): void {
  ev('rst_bekci');
  BAKIM.rstBek = true;
  raise();
}

/** One attempt to start afresh ("yenile"). */
export function bakimYenile(): void {
  if (wallNow() - BAKIM.rstT < BAKIM_RST_MS || BAKIM.rstN >= BAKIM_RST_N) return;
  BAKIM.rstT = wallNow();
  BAKIM.rstN++;
  if (CLOUD.dirty && hasAccount()) lsSet('zq_bakim_dirty', '1');
  guard(cloudGizlendi);
  rstKaydet('bakim');
  setTimeout(() => {
    logoAtlaIsaretle();
    attempt(() => bridges.ZQUPD?.restart?.(), undefined);
  }, PUSH_LEAVES_MS);
  if (bridges.ZQUPD?.restart) setTimeout(restartDidNotCome, PUSH_LEAVES_MS + RST_BEKCI_MS);
  else reloadPage();
}

/** It is over. A player who has stood at its gate gets a fresh launch. */
function bakimKapat(): void {
  const wasRaised = BAKIM.kapi;
  Object.assign(BAKIM, { on: false, kapi: false, bitis: 0, id: '', gec: false });
  if (!wasRaised) return;
  gateLifted();
  bakimYenile();
}

function isBelievable(end: unknown): end is number {
  if (typeof end !== 'number' || !Number.isSafeInteger(end)) return false;
  return end - oyunSimdi() <= BAKIM_TAVAN_MS && oyunSimdi() - end <= BAKIM_ESKI_MS;
}

/** Reads ("oku") the manifest's block. One that breaks any rule counts as none. */
export function bakimOku(manifest: ManifestFields): void {
  const { on, bitis, id } = fieldsOf<Maintenance>(manifest.bakim);
  if (on !== 1 || !isBelievable(bitis) || typeof id !== 'string' || !/^[\w-]{1,32}$/.test(id)) {
    bakimKapat();
    return;
  }
  const nextT = Math.min(BAKIM.nextT || Number.POSITIVE_INFINITY, wallNow() + BAKIM_POLL_MS);
  Object.assign(BAKIM, { on: true, bitis, id, gec: bakimGecerli(id), nextT });
}

async function poll(): Promise<void> {
  BAKIM.nextT = wallNow() + (BAKIM.on ? BAKIM_POLL_MS : BAKIM_IDLE_MS);
  BAKIM.busy = true;
  const manifest = await readManifest(BAKIM_FETCH_MS);
  BAKIM.busy = false;
  BAKIM.hataN = manifest ? 0 : BAKIM.hataN + 1;
  if (manifest) {
    bakimOku(manifest);
    takeMapSwitch(manifest);
  } else if (BAKIM.hataN >= BAKIM_HATA_N) bakimKapat();
}

/** Polls when that is due. A launch's first reading is the update banner's. */
function bakimFetch(): void {
  BAKIM.nextT ||= wallNow() + BAKIM_IDLE_MS;
  if (!BAKIM.busy && wallNow() >= BAKIM.nextT) void poll();
}

export function bakimTick(): void {
  bakimFetch();
  if (BAKIM.on && oyunSimdi() - BAKIM.bitis > BAKIM_ESKI_MS) bakimKapat();
  else if (BAKIM.kapi && BAKIM.gec) {
    BAKIM.kapi = false;
    gateLifted();
  } else if (!BAKIM.on) {
    if (BAKIM.rstT && !bakimYaris()) bakimYenile();
  } else if (bakimAktif() && !BAKIM.kapi && !bakimYaris()) {
    raise();
    leaveOnlinePlay();
  }
}
