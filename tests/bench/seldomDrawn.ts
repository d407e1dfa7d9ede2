/** In the page: of a race that nobody looks at, one picture in ten is enough. `DRAWN` ends it. */
export const SELDOM_DRAWN = `globalThis.seldom ??= { draw: raceScreen.draw, frame: 0 };
  raceScreen.draw = ++seldom.frame % 10 ? () => {} : seldom.draw`;
export const DRAWN = 'if (globalThis.seldom) raceScreen.draw = seldom.draw; 0';
