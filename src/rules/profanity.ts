/** The filter for offensive names ("küfür": swearing). */

/**
 * The word list, in base64 so that nobody has to read it: groups parted by ";", each a letter, ":" and words parted by
 * commas. `S` offends anywhere, `P` at the start, `E` as the whole name; `A` is harmless though it holds such a word.
 */
const KUFUR_B64 =
  'UzpmdWNrLHNoaXQsY3VudCxiaXRjaCxuaWdnZXIsbmlnZ2EsZmFnZ290LGFzc2hvbGUsd2hvcmUsYmFzdGFyZCxwZW5pcyx2YWdpbmEscG9ybi' +
  'xoaXRsZXIsb3Jvc3B1LHNpa3RpcixzaWtlcmltLHNpa2V5aW0sc2lraWssc2lraXMseWFycmFrLGFtY2lrLGFtaW5ha295LGFtaW5hLHBlemV2' +
  'ZW5rLGdvdHZlcmVuLGthaHBlLHlhdnNhayxpYm5lLGdhdmF0LGthbHRhayxzdXJ0dWssc2VyZWZzaXo7UDphbWssZGljayxzbHV0LG5hemkscH' +
  'Vzc3ksdGFzYWs7RTphc3MsY29jayxmYWcsc2V4LHJhcGUsc2lrLHBpYyxnb3Qsb2MsYXE7QTpzY3VudGhvcnBlLGRpY2tlbnMsZGlja3Nvbixu' +
  'YXppbSxuYXppZixuYXppayxuYXppcmUsc3RhbWluYSxsYW1pbmEsc2hpdGFrZSxwZW5pc3Rvbg==';

/** Look-alikes of letters. */
const KUFUR_LEET: Record<string, string> = {
  0: 'o',
  1: 'i',
  3: 'e',
  4: 'a',
  5: 's',
  7: 't',
  8: 'b',
  '@': 'a',
  $: 's',
  '!': 'i',
};
const NOTHING = '(?!)';

let KUFUR_RE: Record<'S' | 'P' | 'E' | 'A', RegExp> | undefined;

/** A word's pattern, in which each letter may be stretched. */
const stretched = (word: string): string => word.replace(/([a-z])\1*/g, (run, letter) => `${letter}{${run.length},}`);

/** "Compiles" the list, once. */
export function kufurDerle(): NonNullable<typeof KUFUR_RE> {
  if (KUFUR_RE) return KUFUR_RE;
  const groups: Record<string, string> = { S: NOTHING, P: NOTHING, E: NOTHING, A: NOTHING };
  for (const group of atob(KUFUR_B64).split(';')) {
    if (group.length > 2) groups[group[0]] = group.slice(2).split(',').map(stretched).join('|');
  }
  KUFUR_RE = {
    S: new RegExp(groups.S),
    P: new RegExp(`^(?:${groups.P})`),
    E: new RegExp(`^(?:${groups.E})$`),
    A: new RegExp(groups.A, 'g'),
  };
  return KUFUR_RE;
}

/** Lower case without accents. */
export function foldName(name: string): string {
  return name
    .toLowerCase()
    .replaceAll('ı', 'i')
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '');
}

const lettersOf = (text: string): string => text.replace(/[^a-z]/g, '');
const deciphered = (text: string): string => lettersOf(text.replace(/./g, (sign) => KUFUR_LEET[sign] ?? sign));

/** The offending piece of a name; empty when there is none. */
export function nickKufur(name: string): string {
  const { S, P, E, A } = kufurDerle();
  const folded = foldName(name);
  for (const form of [deciphered(folded), lettersOf(folded), deciphered(folded.replace(/\d+$/, ''))]) {
    const masked = form.replace(A, '_');
    const found = E.exec(form) ?? S.exec(masked) ?? P.exec(masked);
    if (found) return found[0];
  }
  return '';
}
