import { STAT } from '../account/state';
import { spPctAll } from '../career/progress/tallies';
import type { RoomPlayer } from '../drive/netRace';
import { MP } from '../drive/racers';
import { _L } from '../i18n/text';

/** A player's races, share of wins and career, as label and value; `percent` writes a percentage. */
export function figuresOf(player: RoomPlayer, percent: (value: number) => string): [label: string, value: string][] {
  const mine = player.uid === MP.you;
  const {
    r,
    w = 0,
    sp,
  }: Partial<RoomPlayer> = mine ? { r: STAT.races, w: STAT.wins, sp: spPctAll() } : player.bot ? {} : player;
  return [
    [_L('TOPLAM MP'), String(r ?? '—')],
    [_L('KAZANMA'), r ? percent(Math.round((100 * w) / r)) : '—'],
    [_L('KARİYER'), sp === undefined ? '—' : percent(sp)],
  ];
}
