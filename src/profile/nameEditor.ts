/*
 * Lets the player change his name through the text entry. What he types is cleaned, completed and
 * checked, and only a name without a refusal is committed. An entry that comes to nothing, such as
 * a cancelled one, leaves the old name alone.
 */
import { commitNick, nickRefusal } from '../account/name';
import { settingsNote } from '../account/settingsNote';
import { MPL } from '../drive/netRace';
import { _L } from '../i18n/text';
import { LONGEST_NAME, nickClean, nickTamamla } from '../rules/names';
import { shell } from '../shell/state';
import { askText } from '../shell/widgets/textEntry';

/** Asks for a new name, and takes it or says why not. */
export function nickEditAsk(): void {
  askText(_L('Yeni pilot adı (4-14 harf/rakam)'), LONGEST_NAME, (text) => {
    const name = nickTamamla(nickClean(text ?? ''));
    if (!name) return;
    // Written on success too, so an earlier refusal does not linger in `MPL.err`.
    MPL.err = nickRefusal(name);
    if (!MPL.err) commitNick(name);
    else if (shell.SCREEN === 'settings') settingsNote(MPL.err, 4);
  });
}
