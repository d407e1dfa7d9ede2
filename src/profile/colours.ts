/** What the profile's screens add to the shared inks. */
export const PINK = '#e27ad6';
export const PROFILE_PALE = '#c3cede';
export const BAR_TRACK = '#222c3d';
