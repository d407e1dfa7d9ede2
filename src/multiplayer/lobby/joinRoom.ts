/** Into a room of others, from the list or by its code. */

import { MPL } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { _L } from '../../i18n/text';
import { askText } from '../../shell/widgets/textEntry';
import { leaveQueue } from '../matches';

const CODE_LENGTH = 4;
const LONGEST_PASSWORD = 24;
const CODE = /^[a-z0-9]{4}$/;

/** Joins a room, after asking for the password of a locked one. */
export function mpJoinFlow(code: string, locked: boolean): void {
  const join = (password: string) => {
    MPL.err = '';
    MPL.players = [];
    leaveQueue();
    MP.join(code, password, '', null, false);
  };
  if (locked) askText(_L('Oda şifresi'), LONGEST_PASSWORD, (text) => text !== null && join(text.trim()));
  else join('');
}

export function joinByCode(): void {
  askText(_L('4 harfli oda kodu'), CODE_LENGTH, (text) => {
    const code = (text ?? '').trim().toLowerCase();
    if (!code) return;
    if (CODE.test(code)) mpJoinFlow(code, MPL.rooms.find((room) => room.code === code)?.lock ?? false);
    else MPL.err = _L('Kod 4 harf/rakam olmalı.');
  });
}
