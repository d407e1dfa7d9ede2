import { startGraphics, startInput } from './app';
import { startLoop } from './app/frame';
import { zqFontBoot } from './app/launch/fontLoading';
import { preloadAssets } from './app/launch/preload';
import { startSplash } from './app/launch/splash';
import { startLifecycle } from './app/lifecycle';
import { startAudio } from './audio';
import { startCarArt } from './carart';
import { startCareer } from './career';
import { monoNow } from './core/clock';
import { startGarage } from './garage';
import { startHost } from './host';
import { lendBackButton } from './host/backButton';
import { shownLanguage, startLanguage } from './i18n/language';
import { loadGame } from './load';
import { startProfile } from './profile';
import { startRender } from './render';
import { startEffects } from './render/fx';
import { startScreens } from './screens';
import { relayout } from './shell/canvas';
import { startErrorHandlers } from './shell/errors';
import { readAddress } from './shell/resize';
import { startSigning } from './shell/signing';
import { BOOT, RAW } from './shell/state';
import { startShop } from './shop';

async function start(): Promise<void> {
  BOOT.t0 = monoNow();
  startErrorHandlers();
  lendBackButton();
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
