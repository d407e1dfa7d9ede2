/** The police chase's code, which comes behind the first menu. */

export function open(): void {}
