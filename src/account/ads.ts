import { wallNow } from '../core/clock';
import { own } from '../core/json';
import { _L, _T } from '../i18n/text';

const REASONS: Record<string, string> = {
  noad: _T('Şu an gösterilecek reklam yok. Hakkın yanmadı — birkaç dakika sonra tekrar dene.'),
  skip: _T('Reklam tamamlanmadı — ödül için sonuna kadar izle.'),
};

/** The message for a rewarded ad that failed. */
export function adFailMsg(error?: string): string {
  if (error === 'noad') ADS.AD_NOAD_T = wallNow();
  return _L(own(REASONS, error) ?? _T('Reklam gösterilemedi — tekrar dene.'));
}

/** A test switch that takes all ads away. */
export const ADS_OFF = false as boolean;

/** Advertising: `busy` while an ad is shown or awaited, and the wall time at which there last was none to show. */
export const ADS = { AD_NOAD_T: 0, busy: false };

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
