/** After twenty levels with the lever, the mentor suggests the paddles, once. */

import { progCnt } from '../../career/progress/progress';
import { PROG_KEYS } from '../../career/state';
import { _L } from '../../i18n/text';
import { crewSpeaking } from '../../league/hooks';
import { glGateOn, menuNoticeOpen } from '../../online/hooks';
import { ACILIS_YUK, WNEW } from '../../online/state';
import { GFXW, shell } from '../../shell/state';
import { paddleMode } from '../../vehicle/controlLayout';
import { onbFlag } from '../flags';
import { MENTOR } from '../state';
import { ustaSay } from './speech';

const PADDLE_NAG_BOLUM = 20;

/** The levels won, over all chapters. */
export const crewSpDone = (): number => PROG_KEYS.reduce((sum, key) => sum + progCnt(key), 0);

/** Whether the paddles have been "tried". */
const paddleDenendi = (): boolean => paddleMode() || onbFlag('zq_seqtry');

const menuCovered = (): boolean =>
  glGateOn() || WNEW.on || GFXW.on || GFXW.pending || menuNoticeOpen() || crewSpeaking();

/** On the menu: the mentor suggests the paddles, once. */
export function paddleNagCheck(): void {
  if (shell.SCREEN !== 'menu' || MENTOR.on || MENTOR.seen.paddle || ACILIS_YUK.on || menuCovered()) return;
  if (crewSpDone() < PADDLE_NAG_BOLUM || paddleDenendi()) return;
  const text = _L(
    "20 bölümü H-kalıbıyla götürdün, helal. Bir de PADDLE dene: ▲▼ iki tuş, vites daha hızlı geçiyor — Ayarlar › OYNANIŞ'tan tek dokunuş, beğenmezsen geri alırsın.",
  );
  ustaSay('paddle', text, { max: 1, fail: true, dur: 9 });
}
