/** Prepared for races that the server authorises one by one. The game does not load this. */

export { createHybrid } from './gate';
export { createResultOutbox } from './outbox';
