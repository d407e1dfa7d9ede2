/** The tutorial. */
export const ONB = { on: false };

/** The tutorial's skip button. */
export const ONB_SKIP = { x: 0, y: 0, w: 0, h: 0 };

/** The button that skips the training. */
export const SKIP_BTN = { x: 0, y: 0, w: 0, h: 0 };
