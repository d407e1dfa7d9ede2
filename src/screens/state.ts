export const screens = {
  /** Seconds for which the main menu still says that the link was copied. */
  COPY_T: 0,
  /** The chapter whose list is shown and on which the carousel opens. */
  LCH: 0,
  /** The career is yet to be entered for the "first" time in this launch. */
  LV_ILK: true,
  /** The level list's page, and the chapter that it was set up for; -1 has it set up afresh. */
  LV_PAGE: 0,
  LV_PGCH: -1,
  /** The selected race of championship 100. */
  Y100SEL: 0,
};
