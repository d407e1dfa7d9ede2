import { monoNow, wallNow } from '../core/clock';
import { own } from '../core/json';
import { twoDigits } from '../i18n/figures';
import { _L, _T } from '../i18n/text';
import { lsGet, lsSet } from '../shell/storage';

/** Hears whether an ad was watched to its end, else why not, and the network's reference for it. */
export type AdAnswer = (watched: boolean, error?: string, network?: string) => void;

/** The cool-down between rewarded ads, ms. Those for nitro have one of their own. */
const AD_CD_MS = 90_000;
const NITRO_AD_CD_MS = 200_000;

const REASONS: Record<string, string> = {
  noad: _T('Şu an gösterilecek reklam yok. Hakkın yanmadı — birkaç dakika sonra tekrar dene.'),
  skip: _T('Reklam tamamlanmadı — ödül için sonuna kadar izle.'),
};

const coolDownKey = (tag: string) => (tag === 'nos' ? 'zq_adcdn' : 'zq_adcd');

/** What is left ("kalan") of the cool-down, ms. Setting the clock back does not lengthen it. */
export function adCdKalan(tag = ''): number {
  const now = wallNow();
  const began = Number(lsGet(coolDownKey(tag)));
  if (!began) return 0;
  if (began > now) lsSet(coolDownKey(tag), String(now));
  return Math.max(0, Math.min(began, now) + (tag === 'nos' ? NITRO_AD_CD_MS : AD_CD_MS) - now);
}

/** The wait for the next ad, as a clock ("saat") shows it. */
export function adCdSaat(tag = ''): string {
  const seconds = Math.ceil(adCdKalan(tag) / 1000);
  return `${Math.floor(seconds / 60)}:${twoDigits(seconds % 60)}`;
}

/** The label ("etiket") of an ad button, or the wait that is left. */
export const adCdEtiket = (label: string): string => (adCdKalan() > 0 ? `⏳ ${adCdSaat()}` : label);

/** Starts ("başlat") the cool-down; for a repair only once it is `delivered`. */
export function adCdBaslat(tag: string, delivered = false): void {
  if (!ADS_OFF && (tag !== 'fix' || delivered)) lsSet(coolDownKey(tag), String(wallNow()));
}

/** The message for a rewarded ad that failed. */
export function adFailMsg(error?: string): string {
  if (error === 'cd') return _L('Sonraki reklam için bekle: ') + adCdSaat();
  if (error === 'noad') ADS.AD_NOAD_T = wallNow();
  return _L(own(REASONS, error) ?? _T('Reklam gösterilemedi — tekrar dene.'));
}

/** A test switch that takes all ads away. */
export const ADS_OFF = false as boolean;

/** The one rewarded ad: `busy` while it is shown or awaited. Times are monotonic. */
export const ADS = {
  busy: false,
  t0: 0,
  /** What it is for, and who waits for it; neither while it is still loading. */
  tag: '',
  cb: null as AdAnswer | null,
  /** When one was last forced ("zorla") without being loaded. */
  zorlaT: Number.NEGATIVE_INFINITY,
  /** The wall time at which there last was none to show. */
  AD_NOAD_T: 0,
};

/** An ad that has not answered for so long never will, ms. */
const STALE_MS = 90_000;

/** A rewarded ad is on show or awaited. One whose answer never came must not block repairs for good. */
export const adInFlight = (): boolean => ADS.busy && monoNow() - ADS.t0 < STALE_MS;

/** The wait ("bekleme") for a rewarded ad to load: since when, where the player was, and whether the game was hidden. */
export const ADBEK = { on: false, tag: '', t0: 0, ekran: '', lvl: null as object | null, gizlendi: false };

/** The standing request for a rewarded ad: open since `acT`; those that failed in a row; the pause's end. */
export const ADREW = { open: false, acT: 0, basarisiz: 0, sogUntil: 0 };

/** When each kind of ad was asked to load, 0 for not; the age of the request that the last interstitial used. */
export const ADPREP = { rewT: 0, intT: 0, intK: 'p0' };

/** The wait for the return from an ad. */
export const AD_RET = {
  on: false,
  /** The ad has hidden the game; it was seen; it has closed; it is the native shell's. */
  hid: false,
  shown: false,
  closed: false,
  native: false,
  /** What to do afterwards, and where the player was when the wait began. */
  fn: null as (() => void) | null,
  context: null as { screen: string; level: object | null; key: string } | null,
  /** Frame rate before the ad; it is being measured again; the game waits to be visible. */
  ref: 0,
  measuring: false,
  visibleWait: false,
  /** Numbers of this wait and of its running timers. */
  seq: 0,
  cycle: 0,
  timers: new Set<ReturnType<typeof setTimeout>>(),
};
