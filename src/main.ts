import { startAudio } from './audio';
import { startCarArt } from './carart';
import { startCareer } from './career';
import { monoNow } from './core/clock';
import { startGarage } from './garage';
import { startHost } from './host';
import { shownLanguage, startLanguage } from './i18n/language';
import { loadGame } from './load';
import { startProfile } from './profile';
import { startRender } from './render';
import { startEffects } from './render/fx';
import { startScreens } from './screens';
import { relayout } from './shell/canvas';
import { startErrorHandlers } from './shell/errors';
import { zqFontBoot } from './shell/fontLoading';
import { startLoop } from './shell/frame';
import { startGraphics, startInput } from './shell/index';
import { preloadAssets } from './shell/launch/preload';
import { startSplash } from './shell/launch/splash';
import { startLifecycle } from './shell/lifecycle';
import { readAddress } from './shell/resize';
import { startSigning } from './shell/signing';
import { BOOT, RAW } from './shell/state';
import { startShop } from './shop';

async function start(): Promise<void> {
  BOOT.t0 = monoNow();
  startErrorHandlers();
  startHost(() => RAW.ema);
  readAddress();
  zqFontBoot();
  await startLanguage();
  document.documentElement.lang = shownLanguage();

  startSigning();
  startGraphics();
  loadGame();
  relayout();

  // The rooms' timers and listeners.
  startGarage();
  startCarArt();
  startCareer();
  startProfile();
  startAudio();
  startRender();
  startEffects();
  startScreens();
  startShop();

  startInput();
  startSplash();
  startLifecycle();
  preloadAssets();
  startLoop();
}

start().catch(reportError);
