/** Whom ("ad": name) the host is about to send out. */
export const KICKW = { on: false, uid: '', ad: '' };

/** The host is asked whether to start although these guests are not ready. */
export const RSTART = { on: false, list: [] as string[] };
