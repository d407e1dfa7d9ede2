/** What controls keep clear of the left and right edge. No safe-area inset is taken off the window besides. */
export const UIM = 10;
/** Margins of the race's top bar. */
export const BAR_PADL = 48;
/** The margin at the right end of the race's top bar. */
export const BAR_PADR = UIM + 32;
