/** The settings screen: its tab, how far it is scrolled, and a short note with the seconds it has left. */
export const SETV = { tab: 'drive', scroll: 0, note: '', noteT: 0 };

/** Puts a short answer on the settings' note line. */
export function settingsNote(text: string, seconds = 3): void {
  SETV.note = text;
  SETV.noteT = seconds;
}
