/*
 * Boots the game in one asynchronous run, started as the module loads. The start time, the storage
 * claim and the error handlers come first, ahead of the two awaits. Language and alphabet are then
 * awaited one after the other, so everything from telemetry on starts only once both have settled.
 * The calls after that run in a fixed order without another pause, and the frame loop comes last.
 */
import { startTelemetry } from './account/telemetry';
import { startAds } from './ads';
import { startGraphics, startInput } from './app';
import { startErrorHandlers } from './app/errors';
import { startLoop } from './app/frame';
import { loadAlphabet, zqFontBoot } from './app/launch/fontLoading';
import { preloadAssets } from './app/launch/preload';
import { startSplash } from './app/launch/splash';
import { startLifecycle } from './app/lifecycle';
import { startAudio } from './audio';
import { startCarArt } from './carart';
import { startCareer } from './career';
import { startCarPark } from './carpark';
import { monoNow } from './core/clock';
import { startGarage } from './garage';
import { startHost } from './host';
import { lendBackButton } from './host/backButton';
import { i18n } from './i18n/state';
import { startLeague } from './league';
import { loadGame } from './load';
import { startMaps } from './maps';
import { startMultiplayer } from './multiplayer';
import { startOnline } from './online';
import { startCloud } from './online/cloud';
import { startProfile } from './profile';
import { loadLanguage } from './profile/settings/language';
import { startRender } from './render';
import { startEffects } from './render/fx';
import { startScreens } from './screens';
import { relayout } from './shell/canvas';
import { claimStorage } from './shell/oneTab';
import { readAddress } from './shell/resize';
import { BOOT, RAW } from './shell/state';
import { startShop } from './shop';

async function start(): Promise<void> {
  BOOT.t0 = monoNow();
  claimStorage();
  startErrorHandlers();
  lendBackButton();
  // A getter is handed over, not a number, so the host reads RAW.ema as it stands at each call.
  startHost(() => RAW.ema);
  readAddress();
  zqFontBoot();
  await loadLanguage();
  await loadAlphabet();
  document.documentElement.lang = i18n.LANG;

  // From here to the end nothing is awaited; a starter that throws keeps those below it, the frame
  // loop included, from running.
  startTelemetry();
  startGraphics();
  loadGame();
  relayout();

  // The rooms' timers and listeners.
  startGarage();
  startCarArt();
  startAds();
  startCareer();
  startCloud();
  startOnline();
  startMultiplayer();
  startLeague();
  startProfile();
  startAudio();
  startRender();
  startMaps();
  startEffects();
  startCarPark();
  startShop();
  startScreens();

  startInput();
  startSplash();
  startLifecycle();
  preloadAssets();
  startLoop();
}

// A failed boot rejects here, and the platform's reportError raises it as an ordinary uncaught
// error on the window.
start().catch(reportError);
