/** The form for a room of one's own. */

import { hasAccount } from '../../account/server';
import { hexA } from '../../core/color';
import { inRect, type Point, type Rect } from '../../core/geometry';
import { MPL } from '../../drive/netRace';
import { _L } from '../../i18n/text';
import { mpCreateSelectedCar } from '../../multiplayer/lobby/createRoom';
import { mplRoomDefName } from '../../multiplayer/lobby/roomName';
import { framed } from '../../shell/draw/panels';
import { write, writeFitted } from '../../shell/draw/text';
import { font } from '../../shell/fonts';
import { INK } from '../../shell/palette';
import { menuButton } from '../../shell/widgets/buttons';
import { askText } from '../../shell/widgets/textEntry';
import { myZQR } from '../../vehicle/rating';
import { drawPanel } from './frame';
import { CREATE_FORM, mplRoomsClose } from './layout';

/**
 * Draws the form for a new room and turns taps into edits or into the creation of the room. Name,
 * password and busy state live in MPL, so the text entry's callbacks write there and the next
 * drawing shows the result. Both create buttons end in the same function and differ just in
 * whether friends are invited afterwards.
 */
const LONGEST_NAME = 18;
const LONGEST_PASSWORD = 24;

/**
 * What one box of the form shows. The rating limit uses it too, as a box that cannot be edited.
 */
interface Field {
  caption: string;
  value: string;
  /** Stands there, dimmed, while there is no value. */
  placeholder: string;
  colour: string;
  editable: boolean;
}

function drawField(r: Rect, { caption, value, placeholder, colour, editable }: Field): void {
  // Boxes higher than 48 get the larger type: the name's box (52) has 18, the password's and the
  // limit's (44) have 14.
  const size = r.h > 48 ? 18 : 14;
  const head = caption + (editable ? _L('  (dokun → düzenle)') : '');
  framed(r, 10, '#0b111b', hexA(colour, editable ? 0.9 : 0.45), 1.4);
  write(head, r.x + 12, r.y + 12, font(10), INK.grey, 'left', r.w - 20);
  const ink = value ? INK.white : INK.dim;
  writeFitted(value || placeholder, r.x + 12, r.y + r.h - 8 - size / 2, size, ink, 'left', r.w - 24);
}

export function drawCreateForm(): void {
  drawPanel(_L('➕ ODA KUR'), INK.green);
  menuButton(mplRoomsClose(), '✕', INK.red, 14);
  drawField(CREATE_FORM.name, {
    caption: _L('🏠 ODA ADI'),
    value: MPL.crName,
    placeholder: mplRoomDefName(),
    colour: INK.gold,
    editable: true,
  });
  // An empty password stays an empty string, so the placeholder appears. Any other shows four
  // dots, which do not betray its length.
  drawField(CREATE_FORM.pw, {
    caption: _L('🔒 ŞİFRE'),
    value: MPL.crPw && '••••',
    placeholder: _L('herkese açık'),
    colour: INK.purple,
    editable: true,
  });
  drawField(CREATE_FORM.lim, {
    caption: _L('⚖ MAKS ZQR'),
    value: `${myZQR()} · ${_L('Seçili araca göre otomatik')}`,
    placeholder: '',
    colour: INK.orange,
    editable: false,
  });
  menuButton(CREATE_FORM.mk, _L('🏁 ODAYI KUR'), MPL.busy ? INK.dim : INK.green);
  menuButton(CREATE_FORM.inv, _L('📤 KUR + ARKADAŞ DAVET ET'), MPL.busy ? INK.dim : INK.blue, 14);
}

function create(invite: boolean): void {
  // A busy form only looks dimmed and its buttons still receive taps, so this check is what stops
  // a second room.
  if (MPL.busy) return;
  if (!hasAccount()) {
    MPL.err = _L('Sunucuya bağlanılamadı — interneti kontrol et.');
    return;
  }
  // Written on both paths and before the creation starts, so an earlier wish to invite does not
  // carry over to a plain room.
  MPL.invAfter = invite;
  mpCreateSelectedCar();
}

function askName(): void {
  const question = _L('Oda adı — boş bırak = ') + mplRoomDefName();
  askText(question, LONGEST_NAME, (text) => {
    // Null leaves the old name alone, whereas an empty text is stored and brings back the default
    // name as placeholder.
    if (text !== null) MPL.crName = text.trim();
  });
}

function askPassword(): void {
  askText(_L('Şifre — boş bırak = herkese açık'), LONGEST_PASSWORD, (text) => {
    // Trimming turns a password of nothing but spaces into an empty one, which the form shows as
    // open to everyone.
    if (text !== null) MPL.crPw = text.trim();
  });
}

/**
 * The limit's box has no branch here, because its value follows from the selected car.
 */
export function tapCreateForm(at: Point): void {
  const { name, pw, mk, inv } = CREATE_FORM;
  if (inRect(at, mplRoomsClose())) MPL.showCreate = false;
  else if (inRect(at, name)) askName();
  else if (inRect(at, pw)) askPassword();
  else if (inRect(at, mk)) create(false);
  else if (inRect(at, inv)) create(true);
}
