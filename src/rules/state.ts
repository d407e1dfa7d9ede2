/** Switches on which game and server must agree. */
export const rules = {
  /** Cars can be sold. */
  CARSELL_ON: false,
};
