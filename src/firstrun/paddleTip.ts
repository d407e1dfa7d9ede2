/** After twenty levels with the lever, the mentor suggests the paddles, once. */

import { progCnt } from '../career/progress/progress';
import { _L } from '../i18n/text';
import { ustaSay } from '../mentor/speech';
import { MENTOR } from '../mentor/state';
import { CHAPTER_KEYS } from '../rules/rewards';
import { paddleMode } from '../vehicle/controlLayout';
import { onbFlag } from './flags';

const PADDLE_NAG_BOLUM = 20;

/** The levels won, over all chapters. */
export const crewSpDone = (): number => CHAPTER_KEYS.reduce((sum, key) => sum + progCnt(key), 0);

/** Whether the paddles have been "tried". */
const paddleDenendi = (): boolean => paddleMode() || onbFlag('zq_seqtry');

/** While nothing covers the menu: the mentor suggests the paddles, once. */
export function paddleNagCheck(): void {
  if (MENTOR.on || MENTOR.seen.paddle) return;
  if (crewSpDone() < PADDLE_NAG_BOLUM || paddleDenendi()) return;
  const text = _L(
    "20 bölümü H-kalıbıyla götürdün, helal. Bir de PADDLE dene: ▲▼ iki tuş, vites daha hızlı geçiyor — Ayarlar › OYNANIŞ'tan tek dokunuş, beğenmezsen geri alırsın.",
  );
  ustaSay('paddle', text, { max: 1, fail: true, dur: 9 });
}
