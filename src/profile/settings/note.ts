import { SETV } from '../state';

/** Puts a short answer on the settings' note line. */
export function settingsNote(text: string, seconds = 3): void {
  SETV.note = text;
  SETV.noteT = seconds;
}
