import { fieldsOf } from '../../src/core/json';
import { SIGNATURE_REFUSED, type SignedRequest, signatureOf } from '../../src/rules/signature';
import type { Refused } from '../../src/rules/wire/common';
import { MINUTE } from './clock';
import { Refusal } from './refusal';
import { isSameSecret } from './secrets';
import type { Server } from './service';
import { readSwitch } from './switches';

const CLOCK_TOLERANCE = 15 * MINUTE;

const refused = (k: string, details?: Pick<Refused, 'now' | 'min'>) =>
  new Refusal(SIGNATURE_REFUSED, 'surum', { k, ...details });
const wholeIn = (text: unknown): number => (typeof text === 'string' && /^\d{1,15}$/.test(text) ? Number(text) : 0);

/** With a signing key, refuses a request whose query does not sign it, or signs it at another time. */
export function checkSignature(server: Server, query: unknown, request: Omit<SignedRequest, 'cv' | 'ct'>): void {
  const key = server.settings.signingKey;
  if (!key) return;
  const fields = fieldsOf(query);
  const [cv, ct] = [wholeIn(fields.cv), wholeIn(fields.ct)];
  if (!isSameSecret(String(fields.cs), signatureOf({ ...request, cv, ct }, key))) throw refused('imza');
  const now = server.clock.now();
  if (Math.abs(ct - now) > CLOCK_TOLERANCE) throw refused('saat', { now });
}

/** Refuses a build that the operator has retired. One that signs nothing names itself in `vc`, if at all. */
export async function checkBuild(server: Server, query: unknown, body?: unknown): Promise<void> {
  const { cv, vc } = fieldsOf(query);
  const build = wholeIn(cv ?? vc) || fieldsOf(body).vc;
  if (typeof build !== 'number') return;
  const min = (await readSwitch(server.database, 'oldest'))?.game ?? 0;
  if (build < min) throw refused('eski', { min });
}
