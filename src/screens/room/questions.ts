/** The host's questions: whether to send a player out, and whether to start without everybody being ready. */

import { inRect, type Point, type Rect } from '../../core/geometry';
import { MPL } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { mpIsHost } from '../../drive/seats';
import { _L } from '../../i18n/text';
import { dialogBox, veil } from '../../shell/draw/panels';
import { write } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { INK } from '../../shell/palette';
import { ygLikeBtn } from '../../shell/widgets/buttons';
import { mpHostStart } from './autoStart';
import { questionRects } from './layout';
import { KICKW, RSTART } from './state';

/**
 * Worked out anew for each frame and each tap, so the button that is drawn and the area that is
 * tested come from the same numbers.
 */
const kickRects = () => questionRects(460, 168, 60, 56);
const rstartRects = () => questionRects(480, 176, 60, 58);

interface Question {
  title: string;
  about: string;
  question: string;
  yes: string;
  colour: string;
}

function drawQuestion(r: { box: Rect; no: Rect; yes: Rect }, { title, about, question, yes, colour }: Question): void {
  const { box } = r;
  // Centres one line in the box, with 18 px kept free on either side.
  const line = (text: string, down: number, face: string, ink: string) =>
    write(text, box.x + box.w / 2, box.y + down, face, ink, 'center', box.w - 36);
  veil('rgba(6,8,13,0.74)');
  dialogBox(box, colour);
  line(title, 28, boldFont(16), colour);
  line(about, 58, boldFont(15), INK.white);
  line(question, 85, font(13), INK.grey);
  ygLikeBtn(r.no, _L('VAZGEÇ'), INK.grey, '#1a2233');
  ygLikeBtn(r.yes, yes, colour, '#1f1a1c');
}

/** Only a host has questions. */
function keepOpen(record: { on: boolean }): boolean {
  // Drawing a question is also what closes it: once the room is left or the host's role has passed
  // on, the flag is cleared here. A closed question stays closed, since the assignment runs only
  // when the flag is set.
  record.on &&= MP.active && mpIsHost();
  return record.on;
}

export function drawKickBox(): void {
  if (!keepOpen(KICKW)) return;
  drawQuestion(kickRects(), {
    title: _L('👢 ODADAN ÇIKAR'),
    about: KICKW.ad.slice(0, 20),
    question: _L('Bu oyuncu odadan çıkarılsın mı?'),
    yes: _L('👢 ÇIKAR'),
    colour: INK.red,
  });
}

/** True while the question is open. */
export function kickTap(at: Point): boolean {
  if (!KICKW.on) return false;
  // Whatever is tapped ends the question. Only the yes button acts; the no button and the space
  // around the box merely close it, and the true result keeps the tap from the room beneath.
  KICKW.on = false;
  if (inRect(at, kickRects().yes)) {
    // The player list is left as it is here; this only sends the request.
    MP.send({ t: 'kick', uid: KICKW.uid });
    MPL.err = '';
  }
  return true;
}

export function drawRStart(): void {
  if (!keepOpen(RSTART)) return;
  drawQuestion(rstartRects(), {
    title: _L('⏳ HAZIR OLMAYAN VAR'),
    about: RSTART.list.join(', ').slice(0, 46),
    question: _L('Yine de yarışı başlatayım mı?'),
    yes: _L('YİNE DE BAŞLAT'),
    colour: INK.gold,
  });
}

/** True while the question is open. */
export function rstartTap(at: Point): boolean {
  if (!RSTART.on) return false;
  // Closed before the start is tried, so a start that is refused does not leave the question
  // standing.
  RSTART.on = false;
  if (inRect(at, rstartRects().yes)) mpHostStart();
  return true;
}
