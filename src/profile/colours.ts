/** What the profile's screens add to the garage's inks. */
export const PURPLE = '#c86bd8';
export const PINK = '#e27ad6';
export const PROFILE_PALE = '#c3cede';
export const BAR_TRACK = '#222c3d';
