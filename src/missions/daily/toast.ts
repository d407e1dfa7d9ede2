import { onScreen } from '../../shell/navigation';
import { showMsg } from '../../vehicle/message';
import { GOREV } from '../state';

export const GOREV_COL = '#ff8a3d';
const SECONDS = 3;

/** Shows a message on the mission's screen, which keeps it until it is on show, and at once in a race. */
export function gorevToast(text: string): void {
  GOREV.msg = text;
  GOREV.msgT = SECONDS;
  if (onScreen('game')) showMsg(text, GOREV_COL, SECONDS);
}
