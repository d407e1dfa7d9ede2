/** The server's gates, notices and panels, as windows. */

import { glGateOn } from '../account/hooks';
import { inRect } from '../core/geometry';
import { clamp } from '../core/math';
import { always, taking, type Window } from '../shell/screen';
import { grabList, offsetIn, type ScrolledList, wheelList } from '../shell/widgets/scrolling';
import { yeni8Stamp } from '../shop/cars/newCars';
import {
  drawGuncel428,
  drawNoteBox,
  drawOnlineBox,
  drawPinvPopup,
  drawRate,
  drawSoftKapi,
  drawSwapNot,
  drawWhatsNew,
  drawYeni8n,
  gateTap,
  glDrawGate,
  gpgDrawConfirm,
  guncel428Check,
  guncel428Tap,
  noteBack,
  noteMaxScroll,
  noteRects,
  noteTap,
  onlAcik,
  onlMaxScroll,
  onlRects,
  onlTap,
  pinvPopupActive,
  pinvPopupTap,
  rateCheck,
  rateTap,
  softKapiCheck,
  softKapiKapat,
  softKapiTap,
  swapnCheck,
  swapnTap,
  wnewMaxScroll,
  wnewTap,
  yeni8nCheck,
  yeni8nTap,
} from './hooks';
import { GATE, GPG, NOTE, ONLINE, SOFTK, WNEW } from './state';

const PLAYERS_ONLINE: ScrolledList = {
  type: 'onlscroll',
  ...offsetIn(ONLINE, 'scroll', onlMaxScroll),
  offset: () => clamp(ONLINE.scroll, 0, onlMaxScroll()),
  tap: (at) => onlAcik() && onlTap(at),
};
const INBOX: ScrolledList = {
  type: 'notescroll',
  ...offsetIn(NOTE, 'scroll', noteMaxScroll),
  tap: (at) => NOTE.on && noteTap(at),
};
const WHATS_NEW: ScrolledList = {
  type: 'wnewscroll',
  ...offsetIn(WNEW, 'scroll', wnewMaxScroll),
  tap: wnewTap,
  tapsOnCancel: true,
};

/** An update, maintenance or a lock. While it is up, `drawShell` draws it in place of everything else. */
export const gateWindow: Window = {
  open: () => GATE.kapi,
  tap: taking(gateTap),
  covers: always,
  barrier: true,
  compulsory: true,
};

const closeRoomInvitation = () => (NOTE.pop = null);

export const roomInvitationWindow: Window = {
  open: pinvPopupActive,
  draw: drawPinvPopup,
  tap: pinvPopupTap,
  key: taking((name: string) => name === 'escape' && closeRoomInvitation()),
  back: taking(closeRoomInvitation),
  covers: always,
};

/** The small box, and the panel that it opens. */
export const playersOnlineWindow: Window = {
  over: ['mplobby', 'mproom', 'mplb'],
  draw: drawOnlineBox,
  grab: (at, finger) => onlAcik() && inRect(at, onlRects().body) && grabList(PLAYERS_ONLINE, at, finger),
  tap(at) {
    const open = onlAcik();
    if (open) onlTap(at);
    return open;
  },
  scroll: (turn) => onlAcik() && wheelList(PLAYERS_ONLINE, turn, onlRects().body.h),
};

export const inboxWindow: Window = {
  over: ['menu'],
  open: () => NOTE.on,
  draw: drawNoteBox,
  grab: (at, finger) => grabList(INBOX, at, finger, inRect(at, noteRects().body)),
  tap: noteTap,
  scroll: (turn) => wheelList(INBOX, turn, noteRects().body.h),
  back: taking(noteBack),
};

export const whatsNewWindow: Window = {
  over: ['menu', 'settings'],
  open: () => WNEW.on,
  draw: drawWhatsNew,
  grab: (at, finger) => grabList(WHATS_NEW, at, finger),
  tap: wnewTap,
  scroll: always,
};

/** The notice that a newer app is recommended. */
export const softGateWindow: Window = {
  over: ['menu'],
  open: () => SOFTK.on,
  step: softKapiCheck,
  draw: drawSoftKapi,
  tap: softKapiTap,
  back: taking(softKapiKapat),
};

export const ratingWindow: Window = { over: ['menu'], step: rateCheck, draw: drawRate, tap: rateTap };

export const newCarsWindow: Window = {
  over: ['menu'],
  step() {
    yeni8Stamp();
    yeni8nCheck();
  },
  draw: drawYeni8n,
  tap: yeni8nTap,
};

export const updateNoticeWindow: Window = {
  over: ['menu'],
  step: guncel428Check,
  draw: drawGuncel428,
  tap: guncel428Tap,
};

/** The notice that brake and lever have changed places. */
export const swapNoticeWindow: Window = { over: ['menu'], step: swapnCheck, draw: drawSwapNot, tap: swapnTap };

/** The question whether to take a linked account over. Its screens hand it their taps, but for a few buttons. */
export const takeOverWindow: Window = {
  over: ['menu', 'settings'],
  open: () => GPG.conf !== null,
  draw: gpgDrawConfirm,
  back: taking(() => (GPG.conf = null)),
};

/** The menu hands it its taps, but for the update banner's. */
export const signInWindow: Window = { over: ['menu'], open: glGateOn, draw: glDrawGate };
