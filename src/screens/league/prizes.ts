/** The week's prizes, the time until it ends, and the ways to rules and garage. */

import type { Rect } from '../../core/geometry';
import { fmtMoney } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { clockText, lig2ServerNow } from '../../league/clock';
import { MPLB } from '../../league/state';
import { framed } from '../../shell/draw/panels';
import { label, write, writeCentred, writeFitted } from '../../shell/draw/text';
import { titledPanel } from '../../shell/draw/textBlocks';
import { boldFont } from '../../shell/fonts';
import { INK } from '../../shell/palette';
import { shownPicture } from '../../shell/shownPicture';
import { shell } from '../../shell/state';
import { menuButton } from '../../shell/widgets/buttons';
import { lig2Geo } from './weekLayout';

const DAY_S = 86_400;
/** Ink and ground of the first three places. */
const PODIUM = [
  { medal: '🥇', ink: '#ffd166', ground: '#2b2410' },
  { medal: '🥈', ink: '#d3dce8', ground: '#1b2635' },
  { medal: '🥉', ink: '#c89062', ground: '#2a1d14' },
];
/**
 * The least number of places on show; if MPLB.prizes is shorter, the rest appear with a dash.
 */
const LISTED_PLACES = 10;
/** A line of small tiles is lower than the row of the podium. */
const SMALL_LINE = 0.42;

/** Places with the same prize. */
interface PrizeGroup {
  /**
   * Both ends count from 1 and belong to the group.
   */
  from: number;
  to: number;
  coins: number | null;
}

/** The podium's places stand alone; behind it neighbours with the same prize share a tile. */
export function prizeGroups(prizes: readonly (number | null)[]): PrizeGroup[] {
  const groups: PrizeGroup[] = [];
  for (let place = 1; place <= Math.max(LISTED_PLACES, prizes.length); place++) {
    // A place without an entry becomes null, the same as an unknown prize, so such neighbours
    // merge too.
    const coins = prizes[place - 1] ?? null;
    const last = groups.at(-1);
    // The test on last.from keeps the fourth place from joining the third even at an equal prize.
    // Prizes of 500, 300, 200, three times 100 and four times 50 give the tiles 1, 2, 3, 4–6 and
    // 7–10.
    if (last && last.from > PODIUM.length && last.coins === coins) last.to = place;
    else groups.push({ from: place, to: place, coins });
  }
  return groups;
}

const amount = (coins: number | null): string => (coins === null ? '—' : fmtMoney(coins));

/**
 * Here place counts from 0, as the index into PODIUM; the picture's name and the printed number
 * add 1.
 */
function drawPodiumTile(r: Rect, place: number, coins: number | null): void {
  const { medal, ink, ground } = PODIUM[place];
  const size = Math.min(38, 0.52 * r.h);
  const [middle, y] = [r.x + r.w / 2, r.y + 4 + size / 2];
  const picture = shownPicture(`lig_medal_${place + 1}`, 'lasting');
  framed(r, 8, ground, ink);
  // Until there is a picture, the medal sign stands in for it at about the same size and place.
  if (picture) shell.ctx.drawImage(picture, middle - 0.415 * size, r.y + 4, 0.83 * size, size);
  else label(medal, middle, y, boldFont(0.8 * size), ink);
  write(`${place + 1}.`, r.x + 7, r.y + 11, boldFont(11), ink);
  writeFitted(coins === null ? '—' : `🪙 ${fmtMoney(coins)}`, middle, r.y + r.h - 10, 12, ink, 'center', r.w - 8);
}

function drawSmallTile(r: Rect, { from, to, coins }: PrizeGroup): void {
  // The fifth place alone reads "5.", places four to six "#4–6".
  const places = from === to ? `${from}.` : `#${from}–${to}`;
  const y = r.y + r.h / 2;
  framed(r, 6, '#0f1826', INK.faintLine);
  write(places, r.x + 8, y, boldFont(11), '#9fb0c8');
  write(amount(coins), r.x + r.w - 8, y, boldFont(11), '#9fb0c8', 'right', r.w - 60);
}

function drawTiles(): void {
  const { prizes, clock } = lig2Geo;
  const groups = prizeGroups(MPLB.prizes);
  // Relies on prizeGroups leaving the first three places ungrouped, so the first three groups are
  // exactly the podium.
  const podium = groups.slice(0, PODIUM.length);
  const others = groups.slice(PODIUM.length);
  const area: Rect = { x: prizes.x + 10, y: prizes.y + 36, w: prizes.w - 20, h: 0 };
  // The tiles end 7 above the clock. The floor of 32 keeps the heights positive if the panel is
  // very low.
  area.h = Math.max(32, clock.y - 7 - area.y);
  const lines = Math.ceil(others.length / 2);
  const big = area.h / (1 + SMALL_LINE * lines);
  // Without further groups there are no lines to divide by, and the podium has the whole height.
  const small = lines > 0 ? (area.h - big) / lines : 0;
  const w = (area.w - 12) / PODIUM.length;
  for (const [i, { coins }] of podium.entries()) {
    drawPodiumTile({ x: area.x + i * (w + 6), y: area.y, w, h: big - 4 }, i, coins);
  }
  const half = (area.w - 6) / 2;
  for (const [i, group] of others.entries()) {
    // Fills two columns from left to right, then down: groups 0 and 1 share the first line, group
    // 2 begins the second.
    const line = Math.floor(i / 2);
    drawSmallTile({ x: area.x + (i % 2) * (half + 6), y: area.y + big + line * small, w: half, h: small - 3 }, group);
  }
}

/** How long it is to the beginning or the end of the week. */
export function lig3Clock(): string {
  const now = lig2ServerNow();
  const { period } = MPLB;
  // Without the server's time or a period nothing can be counted, and a text says so.
  if (now === null || !period) return _L('Bitiş bilgisi yok');
  const ahead = now < period.starts;
  // Rounded up, so the last part of a second still counts as 1. A moment already past is held at
  // 0, which leads to the text about renewal.
  const seconds = Math.max(0, Math.ceil(((ahead ? period.starts : period.ends) - now) / 1000));
  if (seconds === 0) return _L('Dönem yenileniyor…');
  const days = Math.floor(seconds / DAY_S);
  // The day part is left out below one day: 90,000 seconds give 1 day, 80,000 give none.
  const before = days > 0 ? `${_L('Gün: {n}').replace('{n}', String(days))} · ` : '';
  return (ahead ? _L('Başlamasına: ') : _L('Sıfırlanma: ')) + before + clockText(seconds);
}

export function lig3DrawPrizes(): void {
  const { prizes, clock, rules, garage } = lig2Geo;
  titledPanel(prizes, _L('ÖDÜLLER'), INK.gold);
  drawTiles();
  framed(clock, 8, '#0b1521', INK.teal);
  writeCentred(`⏱ ${lig3Clock()}`, clock, 13, INK.teal);
  menuButton(rules, _L('KURALLAR'), INK.grey, 11);
  menuButton(garage, _L('GARAJ'), INK.blue, 11);
}
