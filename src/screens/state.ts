/** The window that explains championship 150's rating gate. */
export const Y2W = { on: false };

/** `on` is 1 while the dynamometer plays the engine. */
export const DYSND = { on: 0 };

/** The light menu: `wake` is the monotonic time of the last touch. */
export const MLITE = { wake: 0, force: null as string | null };

/** The main menu's play button. */
export const MENU_PLAY = { x: 0, y: 0, w: 0, h: 0 };
