import { hook } from '../core/hook';
import { TONE } from '../drive/tone';
import type { Level } from '../drive/types/level';
import type { ChaseOverrides } from '../drive/types/police';
import { _L } from '../i18n/text';
import { gpgNote } from '../shell/toast';

/** The answer of a series that no mission runs. */
function notYet(): false {
  gpgNote(_L('Bu seri çok yakında!'), TONE.info);
  return false;
}

/** Starts a level of the police series; false when it cannot. */
export const spPolisBasla = hook((_ch: number, _idx: number): boolean => notYet());

/** Starts the running level of the fugitive series; false when it cannot. */
export const kuStartSp = hook((_level: Level): boolean => notYet());

/** The chase's settings for a level of the EMP series. */
export const P2_KESICI = hook((_idx: number): ChaseOverrides => ({}));
