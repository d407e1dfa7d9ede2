/** Thrown to answer with an error status. Whatever the request has written is rolled back. */
export class Refusal {
  readonly status: number;
  readonly body: { error: string };

  constructor(status: number, error: string, details?: object) {
    this.status = status;
    this.body = { error, ...details };
  }
}
