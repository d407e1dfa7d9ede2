/** The server's maintenance ("bakım"). Times are wall times, ms. */
export const BAKIM = {
  /** It is announced, with this end ("bitiş") and id. */
  on: false,
  bitis: 0,
  id: '',
  /** Its gate is raised. */
  kapi: false,
  /** A developer's device passes ("geç") this one. */
  gec: false,
  /** Polling the manifest: the next time, a poll in flight, failures ("hata") in a row. */
  nextT: 0,
  busy: false,
  hataN: 0,
  /** The restart afterwards: the last attempt, their number, and that one was waited for ("bekle") in vain. */
  rstT: 0,
  rstN: 0,
  rstBek: false,
};

/** While this holds nothing is pushed, no presence is sent and no room is entered. */
export const bakimAktif = (): boolean => BAKIM.on && !BAKIM.gec;
