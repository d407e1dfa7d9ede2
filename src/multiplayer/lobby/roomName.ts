import { nickName } from '../../account/name';
import { _L } from '../../i18n/text';

const LONGEST_NICK = 10;

/** What a room is called that its host has given no name. */
export function mplRoomDefName(): string {
  const turkish = (navigator.language || 'tr').toLowerCase().startsWith('tr');
  return nickName().slice(0, LONGEST_NICK) + (turkish ? _L(' ODASI') : _L("'S ROOM"));
}
