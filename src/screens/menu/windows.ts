/** What the rooms below have to say on the menu. Each waits its turn behind the server's notices. */

import { glGateOn } from '../../account/signin';
import { paddleNagCheck } from '../../firstrun/paddleTip';
import { firstrun } from '../../firstrun/state';
import { _L } from '../../i18n/text';
import { crewMenuStep } from '../../league/crew/menu';
import { crewScene } from '../../league/crew/scene';
import { crewTap } from '../../league/crew/speech';
import { CREW } from '../../league/state';
import { drawUsta, ustaTap } from '../../mentor/bubble';
import { MENTOR } from '../../mentor/state';
import { menuNoticeOpen } from '../../online/notices/turns';
import { WNEW } from '../../online/state';
import { nickAsked } from '../../profile/namePrompt';
import { ONAY } from '../../profile/state';
import { label } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { INK } from '../../shell/palette';
import type { Window } from '../../shell/screen';
import { ACILIS_YUK, GFXW, shell } from '../../shell/state';
import { showToast } from '../../shell/toast';
import { S } from '../../vehicle/state';
import { DOCK_Y } from './dock';
import { drawGfxWarn, gfxwCheck, gfxwTap } from './graphicsAdvice';
import { MENU_PLAY } from './layout';

const noticeOpen = (): boolean => glGateOn() || WNEW.on || menuNoticeOpen();
const menuIsFree = (): boolean => !(ACILIS_YUK.on || noticeOpen() || GFXW.on || GFXW.pending || CREW.on);

export const graphicsAdviceWindow: Window = {
  over: ['menu'],
  step: () => noticeOpen() || gfxwCheck(),
  draw: drawGfxWarn,
  tap: gfxwTap,
};

export const mentorWindow: Window = {
  over: ['menu'],
  open: () => MENTOR.on,
  step: () => menuIsFree() && paddleNagCheck(),
  draw: drawUsta,
  tap: ustaTap,
};

/** Where storage is full or forbidden, nothing that the player wins will last. Under a form nobody would read it. */
export const noRoomWindow: Window = {
  over: ['menu'],
  step() {
    if (!shell.NO_ROOM || ACILIS_YUK.on || ONAY.ac || nickAsked()) return;
    shell.NO_ROOM = false;
    showToast(_L('Kayıt bu cihaza yazılamadı — depolama alanını kontrol et.'), INK.red);
  },
};

/** The line that shows while it is not yet known whether the player is new. */
export const preparingWindow: Window = {
  over: ['menu'],
  open: () => firstrun.ONB_BEKLE,
  draw() {
    const dots = '.'.repeat(1 + (Math.floor(2 * S.time) % 3));
    label(_L('Hazırlanıyor') + dots, shell.DW / 2, shell.DH - 24, boldFont(12), '#8593a8');
  },
};

export const crewOnMenuWindow: Window = {
  over: ['menu'],
  open: () => !WNEW.on,
  step: (dt) => WNEW.on || crewMenuStep(dt),
  draw: () => crewScene('menu', MENU_PLAY.x + MENU_PLAY.w + 12, DOCK_Y - 6),
  tap: crewTap,
};
