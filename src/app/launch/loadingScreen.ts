/** Covers the game until the menu can show without pictures popping in, and while the app fetches an update. */

import { saveUnsent, yenilemeUygula } from '../../account/restart';
import { cloudSonraYukle, KAYIT_BEKLE } from '../../account/saveWait';
import { mpFetchJson } from '../../account/server';
import { CHZ } from '../../account/state';
import { meetFilled } from '../../carpark/thumbnails';
import { monoNow, wallNow } from '../../core/clock';
import { attempt, guard } from '../../core/guard';
import { fieldsOf, finite, parseRecord } from '../../core/json';
import { bridges } from '../../host/bridges';
import { percentText } from '../../i18n/figures';
import { _L, _T } from '../../i18n/text';
import { LOAD_TIPS } from '../../loading/tips.data';
import { loadMapCode } from '../../maps/code';
import { loadMissionCode } from '../../missions/code';
import { senkronHazir } from '../../online/cloud/openingSync';
import type { Manifest } from '../../rules/wire/status';
import { BUILD_TAG, GAME_VER, MANIFEST_URLS } from '../../shell/build';
import { collectOnceReady } from '../../shell/headroom';
import { imageUrl } from '../../shell/images';
import { ACILIS_YUK, shell } from '../../shell/state';
import { gyBootHazir } from '../../shop/cars/bootWarmUp';
import { loadScreenCode } from '../screens';
import { part } from './layers';
import { loadFxStart } from './shimmer';

const SPLASH_ESPRI = [
  _T('🧹 Garaj süpürülüyor…'),
  _T('✨ Araçlar cilalanıyor…'),
  _T('🔧 Lastik basınçları kontrol ediliyor…'),
  _T('🔥 Debriyaj ısıtılıyor…'),
  _T('⛽ Depo dolduruluyor…'),
  _T('🏁 Pist temizleniyor…'),
];

const POLL_MS = 120;
const TIP_MS = 2600;
const JOKES = { from: 900, every: 1200 };
/** The least time on show, and how long each thing is waited for. */
const WAIT_MS = { least: 4000, updateCheck: 6000, menu: 7000, download: 45_000 };
const SPLASH_SENKRON_MAX_MS = 10_000;
const YENILEME_KILIT_MS = 15_000;

const loading = { began: 0, packageBytes: 0, tips: 0, poll: 0, stopShimmer: () => {} };

/** The native updater's phase `p`, percentage and new version. */
function updSt(): Record<string, unknown> {
  return parseRecord(attempt(() => bridges.ZQUPD?.state?.(), null));
}

async function fetchPackageSize(): Promise<void> {
  for (const url of MANIFEST_URLS) {
    const manifest = await mpFetchJson(`${url}?ts=${wallNow()}`, { cache: 'no-store' }).catch(() => null);
    if (!manifest) continue;
    loading.packageBytes = finite(fieldsOf<Manifest>(manifest).size);
    return;
  }
}

function downloadLine(percent: number, bytes: number, version: unknown): string {
  const megabytes = (share: number) => ((share * bytes) / 1048576).toFixed(1).replace('.', ',');
  const pieces = [`${_L('GÜNCELLEME İNDİRİLİYOR')}  ${percentText(percent)}`];
  if (bytes > 0) pieces.push(`${megabytes(percent / 100)} / ${megabytes(1)} MB`);
  if (version) pieces.push(`v${version}`);
  return pieces.join('  ·  ');
}

function setStatus(text: string): void {
  const line = part('zq-load-txt');
  if (line.textContent !== text) line.textContent = text;
}

function jumpBarTo(percent: number): void {
  const fill = part('zq-load-fill');
  fill.classList.add('dl');
  fill.style.width = `${percent}%`;
}

function rotateTips(): void {
  const line = part('zq-load-tip');
  let index = Math.floor(Math.random() * LOAD_TIPS.length);
  const next = () => {
    line.style.opacity = '0';
    setTimeout(() => {
      line.textContent = `💡 ${_L(LOAD_TIPS[index++ % LOAD_TIPS.length])}`;
      line.style.opacity = '1';
    }, 300);
  };
  next();
  loading.tips = window.setInterval(next, TIP_MS);
}

function close(): void {
  const layer = part('zq-load');
  clearInterval(loading.tips);
  clearInterval(loading.poll);
  ACILIS_YUK.on = false;
  // This screen still covers the game.
  collectOnceReady(true);
  void loadScreenCode().then(loadMapCode).then(loadMissionCode);
  jumpBarTo(100);
  setTimeout(() => layer.classList.add('hiding'), 220);
  setTimeout(() => {
    loading.stopShimmer();
    layer.remove();
  }, 620);
}

function applyUpdate(): void {
  if (!yenilemeUygula(() => bridges.ZQUPD?.apply?.())) {
    close();
    return;
  }
  // The shell restarts the game long before; if it silently does nothing, the game goes on.
  setTimeout(() => {
    CHZ.yenilemeKilit = 0;
    close();
  }, YENILEME_KILIT_MS);
}

function menuReady(): boolean {
  return gyBootHazir() && (shell.SCREEN !== 'menu' || meetFilled());
}

function poll(): void {
  const elapsed = monoNow() - loading.began;
  const update = updSt();
  if (update.p === 'down') {
    const percent = Math.floor(finite(update.pct));
    jumpBarTo(Math.max(5, percent));
    setStatus(downloadLine(percent, loading.packageBytes, update.nv));
    if (elapsed > WAIT_MS.download) close();
    return;
  }
  if (update.p === 'ready') {
    clearInterval(loading.poll);
    jumpBarTo(100);
    setStatus(_L('GÜNCELLEME UYGULANIYOR…'));
    if (saveUnsent() && !KAYIT_BEKLE.kilit) cloudSonraYukle(applyUpdate);
    else applyUpdate();
    return;
  }

  if (elapsed >= JOKES.from)
    setStatus(_L(SPLASH_ESPRI[Math.floor((elapsed - JOKES.from) / JOKES.every) % SPLASH_ESPRI.length]));
  const waiting =
    elapsed < WAIT_MS.least ||
    (elapsed < WAIT_MS.updateCheck && update.p === 'check') ||
    (elapsed < WAIT_MS.menu && guard(menuReady) === false) ||
    (elapsed < SPLASH_SENKRON_MAX_MS && guard(senkronHazir) === false);
  if (!waiting) close();
}

/** Loads the loading screen's pictures while the splash still covers it. */
export function prepareLoadingScreen(): void {
  part('zq-load-bg').setAttribute('src', imageUrl('load_coast'));
  part('zq-load-logo').setAttribute('src', imageUrl('logo'));
}

export function loadStart(): void {
  const layer = document.getElementById('zq-load');
  if (!layer || layer.classList.contains('on')) return;
  layer.classList.add('on');
  loading.began = monoNow();
  part('zq-load-ver').textContent = `v${GAME_VER} · ${BUILD_TAG}`;
  rotateTips();
  const fill = part('zq-load-fill');
  requestAnimationFrame(() => (fill.style.width ||= '90%'));

  const hasUpdater = Boolean(bridges.ZQUPD?.state);
  setStatus(hasUpdater ? _L('GÜNCELLEMELER KONTROL EDİLİYOR…') : _L('YÜKLENİYOR…'));
  if (hasUpdater) void fetchPackageSize();
  const surface = part('zq-load-fx');
  if (surface instanceof HTMLCanvasElement) loading.stopShimmer = loadFxStart(surface);
  loading.poll = window.setInterval(poll, POLL_MS);
}
