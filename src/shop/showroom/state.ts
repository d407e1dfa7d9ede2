/** Where a finger has come down: on the stage, the strip or the card view. */
export type Zone = 'sahne' | 'serit' | 'kart';

/** The showroom. Lengths are design units, speeds units a second, times monotonic ms. */
export const ASEC = {
  /** The showroom layout is in use; 0 gives the list layout. */
  on: 1,
  /** 1 while the view of all cards is open. */
  kart: 0,
  /** How far the car stands from the middle of the stage. */
  dx: 0,
  /** The strip: its scroll, where it is easing to, and its fling. */
  sx: 0,
  sxT: null as number | null,
  vx: 0,
  /** The card view's scroll and fling, and those of its sideways shelves by id. */
  ky: 0,
  vky: 0,
  rx: {} as Record<string, number | undefined>,
  vrx: {} as Record<string, number | undefined>,
  /** The zone of the running drag. */
  drag: '' as Zone | '',
  /** The card view's cylinder chip; empty for all. */
  cyl: '',
  /** The last frame's time. */
  seen: Number.NEGATIVE_INFINITY,
  /** The next frame puts the strip on the selected card at once. */
  snap: 1,
  /** The last change of selection. */
  selT: Number.NEGATIVE_INFINITY,
};

/** Whether the car shop is the showroom rather than the list. */
export const asOn = (): boolean => ASEC.on === 1;

/** Colours ("renk") by role; "yok" is the role's unavailable form. */
export const AS_RENK = {
  garaj: '#38d6f0',
  fav: '#e27ad6',
  favYok: '#b09cd2',
  al: '#39e07a',
  alYok: '#5c6b80',
  sekme: '#4ecdc4',
  uyari: '#4ecdc4',
  uyariZ: 'rgba(10,34,40,0.94)',
};

/** A role's colour in the showroom, or the one given for the list layout. */
export const asR = (role: keyof typeof AS_RENK, inList: string): string => (asOn() ? AS_RENK[role] : inList);
