/** The consent ("onay") overlay. */
export const ONAY = {
  /** Open ("açık"), at the step ("adım") of the terms or of the notifications. */
  ac: false,
  adim: '' as '' | 'onay' | 'push',
  /** The box ("kutu") is ticked. */
  kutu: false,
  /** The layer, its box, the lines for a warning and for an address, and what holds the focus. */
  ov: null as HTMLElement | null,
  box: null as HTMLElement | null,
  uyari: null as HTMLElement | null,
  link: null as HTMLElement | null,
  odak: null as HTMLElement | null,
  /** The version accepted in this launch, which holds even if it could not be stored. */
  oturum: 0,
  /** The game is locked, since the terms could not be shown; the tries that have failed so. */
  kilit: false,
  deneme: 0,
};

/** The choice of a profile picture. */
export const AVSEL = { scroll: 0 };

/** The strip of cars on the player's card. */
export const PCG = { scroll: 0 };

/** The account screen, and its window about deleting ("sil"). */
export const ACC = {
  /** The last transfer code, the wall time at which it runs out, and whether one is being fetched. */
  code: '',
  exp: 0,
  busy: false,
  /** The typed code, while the player is asked whether to give up this device's account for it. */
  take: '',
  /** The information line and the error line. */
  msg: '',
  err: '',
  /** The window is open; its generation ("nesil"), which tells an answer meant for an earlier one; the typed word. */
  silAcik: false,
  silNesil: 0,
  silTxt: '',
  silScroll: 0,
  silMax: 0,
  /** The hold on the red button: its finger, and the monotonic times of its start and of its last frame. */
  holdPid: null as number | null,
  hold: 0,
  holdSeen: 0,
  /** The deletion is in flight. */
  delBusy: false,
};

/** Feedback: a message is being sent, and when the last ("son") one went. */
export const FB = { busy: false, son: 0 };
