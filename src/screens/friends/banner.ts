/** The banner of a friend's invitation to his room, at the top of the menu and of online play. */

import { drawAvatar } from '../../account/avatars';
import { inRect, type Point } from '../../core/geometry';
import { MPR } from '../../drive/netRace';
import { _L } from '../../i18n/text';
import { holdInvitations, invAccept, invAck } from '../../league/friends/invitations';
import { INV } from '../../league/state';
import { invPoll } from '../../online/friends/poll';
import { R } from '../../shell/canvas';
import { framed } from '../../shell/draw/panels';
import { writeFitted } from '../../shell/draw/text';
import { font } from '../../shell/fonts';
import { onScreen } from '../../shell/navigation';
import { Newcomer } from '../../shell/newcomer';
import { INK } from '../../shell/palette';
import type { Window } from '../../shell/screen';
import { type ScreenName, shell } from '../../shell/state';
import { menuButton } from '../../shell/widgets/buttons';
import { S } from '../../vehicle/state';
import { inPrizeRoom } from '../room/quiet';

const SCREENS: readonly ScreenName[] = ['menu', 'mplobby', 'mproom', 'friends', 'mpcard'];
const LONGEST_NAME = 14;

const BANNER = R(() => ({ x: shell.DW / 2 - 250, y: 44, w: 500, h: 88 }));
export const INV_JOIN = R(() => ({ x: shell.DW / 2 - 168, y: 92, w: 160, h: 38 }));
export const INV_NO = R(() => ({ x: shell.DW / 2 + 8, y: 92, w: 160, h: 38 }));

/** Whether an invitation is on show. A race and a paid room come first. */
export function invBannerOn(): boolean {
  holdInvitations(INV.list);
  return INV.list.length > 0 && onScreen(...SCREENS) && !MPR.on && !inPrizeRoom();
}

function drawInviteBanner(): void {
  if (!invBannerOn()) return;
  const [{ av, from_nick, room }] = INV.list;
  const { x, y, w } = BANNER;
  const more = INV.list.length - 1;
  const others = more ? `  ·  +${more}${_L(' davet daha')}` : '';
  const name = (from_nick || _L('ARKADAŞIN')).slice(0, LONGEST_NAME);
  framed(BANNER, 14, '#0c141e');
  shell.ctx.globalAlpha = 0.55 + 0.45 * (0.5 + 0.5 * Math.sin(5 * S.time));
  framed(BANNER, 14, '', INK.teal, 2);
  shell.ctx.globalAlpha = 1;
  drawAvatar(x + 30, y + 24, 16, av, INK.teal);
  writeFitted(`🎮 ${name}${_L(' SENİ MAÇA ÇAĞIRIYOR')}`, x + 56, y + 17, 15, INK.white, 'left', w - 68);
  writeFitted(`${_L('oda ')}${room}${others}`, x + 56, y + 36, 11, INK.grey, 'left', w - 68, font);
  menuButton(INV_JOIN, _L('✓ KATIL'), INK.green, 14);
  menuButton(INV_NO, _L('✕ YOKSAY'), INK.grey, 14);
}

const newcomer = new Newcomer();

/** True when the banner has taken the tap. */
export function invBannerTap(g: Point): boolean {
  const joins = inRect(g, INV_JOIN);
  if (!invBannerOn() || !(joins || inRect(g, INV_NO))) return false;
  const [{ id }] = INV.list;
  if (!newcomer.hears(id)) return true;
  if (joins) invAccept();
  else invAck(id);
  return true;
}

/** The screens that show the banner hand it their taps. */
export const matchInvitationWindow: Window = {
  // An old invitation must run out elsewhere too: what would disturb the player waits for it.
  step() {
    if (onScreen(...SCREENS)) invPoll();
    else holdInvitations(INV.list);
    newcomer.shows(invBannerOn() ? INV.list[0].id : null);
  },
  draw: drawInviteBanner,
  back() {
    const shown = invBannerOn();
    if (shown) invAck(INV.list[0].id);
    return shown;
  },
};
