/*
 * Type guards that the gate and the outbox share to check account ids, permit ids and counters
 * before use.
 */
import { isCount } from '../../core/json';

export const isAccountId = (value: unknown): value is string =>
  typeof value === 'string' && /^[a-z0-9]{1,64}$/.test(value);

export const isPermitId = (value: unknown): value is string =>
  typeof value === 'string' && /^[\w-]{12,100}$/.test(value);

export const isWhole = (value: unknown): value is number => value === 0 || isCount(value);
