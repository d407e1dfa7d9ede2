import { parseRecord } from '../../core/json';
import { lsGet, lsSet } from '../../shell/storage';

/** After so many failed heists in a row the crew explains the hook. */
const FAILURES = 2;

/** Notes how a heist has ended: `s` failures in a row, `p` 1 when the explanation is due. */
export function kancaIpucuSonuc(won: boolean): void {
  const { s, p } = parseRecord(lsGet('zq_kancaip'));
  const failed = won ? 0 : (typeof s === 'number' ? s : 0) + 1;
  const due = failed >= FAILURES;
  lsSet('zq_kancaip', JSON.stringify({ s: due ? 0 : failed, p: due || (!won && p) ? 1 : 0 }));
}
