/** An ad network for a plain browser: five seconds of one of our own cars. */

import { type AdBridge, bridges } from '../bridges';
import { element, hidePage, openOverlay } from './overlay';

const AD_SECONDS = 5;
const LOADING_MS = 500;
const PROTOCOL = 3;
const NETWORK = 'stand-in';

/** What the game lends the stand-in. */
interface AdSetting {
  /** The next ad, in the player's language. `picture` is an address, or empty. */
  poster(): { picture: string; title: string; slogan: string; note: string; close: string };
  /** Tells our server that an account has watched an ad, as a real network's server would. */
  confirm(uid: string, custom: string): void;
}

export function adsStandIn({ poster, confirm }: AdSetting): AdBridge {
  /** From when each kind of ad is loaded. */
  const loadedAt = new Map<string, number>();
  let showing = false;

  // A repeated request keeps the first loading time: asked at 1000 and again at 1200, the ad is
  // still ready at 1500.
  const load = (kind: string): void => void loadedAt.set(kind, loadedAt.get(kind) ?? performance.now() + LOADING_MS);
  // A kind that was never prepared counts as loading forever, so it is not ready.
  const isLoaded = (kind: string): boolean => performance.now() >= (loadedAt.get(kind) ?? Number.POSITIVE_INFINITY);

  function play(kind: string, ended: (watched: boolean) => void): void {
    const { picture, title, slogan, note, close } = poster();
    const overlay = openOverlay('ad', () => end(false));
    const seconds = element('span', 'seconds', String(AD_SECONDS));
    const top = element('header', '');
    const closer = Object.assign(
      overlay.button('✕', 'close', () => end(false)),
      { ariaLabel: close },
    );
    top.append(element('span', 'note', note), seconds, closer);
    const car = Object.assign(element('img', 'car'), { src: picture, alt: '', hidden: !picture });
    overlay.card.append(top, car, element('h1', '', title), element('p', '', slogan), element('div', 'progress'));

    let left = AD_SECONDS;
    const clock = setInterval(() => {
      seconds.textContent = String(--left);
      if (left === 0) end(true);
    }, 1000);
    // Showing uses the ad up, even if the player skips it; the next one of this kind needs a new
    // prepare call.
    loadedAt.delete(kind);
    showing = true;
    const reveal = hidePage();

    function end(watched: boolean): void {
      // Without this, the clock of a skipped ad would run on to zero and report it as watched.
      clearInterval(clock);
      overlay.close();
      // Cleared before `ended` runs, so a callback that at once asks for another loaded ad is not
      // refused as busy.
      showing = false;
      reveal();
      ended(watched);
    }
  }

  // Answers through `__zqads` with an empty error for a watched ad, otherwise "busy", "noad" or
  // "skip". `earned` runs before that answer, and only after the full countdown.
  function reward(kind: string, tag: string, earned = (): void => {}): void {
    const answer = (watched: boolean, error: string) => bridges.__zqads?.(tag, watched, error, NETWORK);
    if (showing || !isLoaded(kind)) answer(false, showing ? 'busy' : 'noad');
    else {
      play(kind, (watched) => {
        if (watched) earned();
        answer(watched, watched ? '' : 'skip');
      });
    }
  }

  function interrupt(tell: (event: string) => void): void {
    if (showing || !isLoaded('interstitial')) tell(showing ? 'failed' : 'noad');
    else {
      // `play` returns while the ad is still up, so "shown" goes out before "closed", which waits
      // for the countdown or the close button.
      play('interstitial', () => tell('closed'));
      tell('shown');
    }
  }

  return {
    ready: () => true,
    protocolVersion: () => PROTOCOL,
    prepareRewarded: () => load('rewarded'),
    rewardedReady: () => isLoaded('rewarded'),
    showRewarded: (tag) => reward('rewarded', tag),
    // Loaded apart from plain rewarded ads, so preparing one kind does not make the other ready.
    // The account matters only at showing.
    prepareRewardedSsv: () => load('confirmed'),
    rewardedSsvReady: () => isLoaded('confirmed'),
    showRewardedSsv: (tag, uid, custom) => reward('confirmed', tag, () => confirm(uid, custom)),
    prepareInterstitial: () => load('interstitial'),
    showInterstitial: () => interrupt(() => {}),
    showInterstitialV2: (seq) => interrupt((event) => bridges.__zqadret?.(seq, event)),
    // Forgets a loaded or loading ad. One already on show carries on, since `play` has removed its
    // entry.
    cancelPrepare: (kind) => void loadedAt.delete(kind),
  };
}
