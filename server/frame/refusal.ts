import type { Refused } from '../../src/rules/wire/common';

/** Thrown to answer with an error status. Whatever the request has written is rolled back. */
export class Refusal<Body extends Refused = Refused> {
  readonly status: number;
  readonly body: Refused;

  constructor(status: number, error: Body['error'], details?: Omit<Body, 'error'>) {
    this.status = status;
    this.body = { error, ...details };
  }
}
