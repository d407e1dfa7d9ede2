/** The brand's splash, which covers the first seconds and hands over to the loading screen. */

import { monoNow, wallNow } from '../../core/clock';
import { report } from '../../core/guard';
import { assetUrl } from '../../shell/assets';
import { imageUrl } from '../../shell/images';
import { logoAtlaOku } from '../../shell/restart';
import { ACILIS_YUK, shell } from '../../shell/state';
import { part } from './layers';
import { loadStart, prepareLoadingScreen } from './loadingScreen';

const SHOWN_MS = { least: 2400, most: 6000, rehearsal: 9200 };
const EXIT_MS = 380;

function play(file: string, volume: number): void {
  // Browsers mostly refuse sound before the first touch.
  Object.assign(new Audio(assetUrl(file)), { volume })
    .play()
    .catch(() => {});
}

/** The page has begun to show the picture by itself; its sound and its fallback are left to do. */
function joinBrand(picture: HTMLElement): void {
  if (!(picture instanceof HTMLImageElement)) return;
  const whoosh = () => play('splash-in.mp3', 0.7);
  const fallBack = () => picture.setAttribute('src', imageUrl('splash_v6'));
  picture.hidden = false;
  picture.addEventListener('load', whoosh, { once: true });
  if (!picture.complete) picture.addEventListener('error', fallBack, { once: true });
  else if (picture.naturalWidth > 0) whoosh();
  else fallBack();
}

/** With "updtest" in the query: a download that is only played, to look at its strip. */
function rehearseUpdate(): void {
  const fill = part('zq-upd-fill');
  const text = part('zq-upd-txt');
  const picture = Object.assign(new Image(), { id: 'zq-upd-img', alt: '', src: imageUrl('upd_garage') });
  picture.onload = () => part('zq-upd-vis').classList.add('on');
  part('zq-upd-vis').prepend(picture);
  part('zq-upd').classList.add('on');
  let percent = 0;
  const timer = setInterval(() => {
    if (!fill.isConnected) clearInterval(timer);
    percent = (percent + 3) % 101;
    fill.style.width = `${percent}%`;
    text.textContent = `🔧 GÜNCELLEME İNDİRİLİYOR  %${percent}  (prova)`;
  }, 120);
}

function handOver(): void {
  try {
    loadStart();
  } catch (error) {
    // Nothing may wait for a loading screen that never closes.
    ACILIS_YUK.on = false;
    document.getElementById('zq-load')?.remove();
    report(error);
  }
}

export function startSplash(): void {
  const splash = part('zq-splash');
  const began = monoNow();
  const rehearsal = shell.ZQQ.includes('updtest');
  ACILIS_YUK.on = true;
  ACILIS_YUK.t0 = wallNow();
  prepareLoadingScreen();
  if (logoAtlaOku() && !rehearsal) {
    splash.remove();
    handOver();
    return;
  }

  const hide = () => {
    if (splash.classList.contains('hiding')) return;
    splash.classList.add('hiding');
    play('splash-whoosh.mp3', 0.6);
    setTimeout(() => splash.remove(), EXIT_MS);
    handOver();
  };
  joinBrand(part('zq-splash-img'));
  if (rehearsal) {
    rehearseUpdate();
    setTimeout(hide, SHOWN_MS.rehearsal);
    return;
  }
  const pageLoaded = () => setTimeout(hide, Math.max(0, began + SHOWN_MS.least - monoNow()));
  if (document.readyState === 'complete') pageLoaded();
  else window.addEventListener('load', pageLoaded);
  setTimeout(hide, SHOWN_MS.most);
}
