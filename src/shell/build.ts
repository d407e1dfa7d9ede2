export const BUILD_TAG = 'b261106-547';
export const GAME_VER = '0.38.40';

export const PRODUCT_NAME = 'Torvessa';

// Release settings come from the environment of the build (see `.env.example`); the fallbacks serve development.
const settings: Partial<ImportMetaEnv> = import.meta.env ?? {};

/**
 * Mixed into every checksum of the save: 15 characters. It ships with the game and guards nothing, but changing it voids
 * all saves: whoever has built with one of his own keeps it.
 */
export const SEC: string = settings.VITE_SEC || 'development-key';
/** The key that signs requests; without a valid one nothing is signed. */
export const ZQ_SURK: string = settings.VITE_SURK || '';
/** Root of the game server's API. */
export const API_BASE: string = `${settings.VITE_API_HOST || ''}/torvessa/api`;
/** The status server's origin. */
export const SV_BASE: string = settings.VITE_STATUS_HOST || settings.VITE_API_HOST || '';

const MIRRORS = String(settings.VITE_UPDATE_HOSTS || settings.VITE_API_HOST || '')
  .split(',')
  .map((host) => `${host}/torvessa/upd/version.json`);
/** The update manifest on its host and on its mirror. */
export const MANIFEST_URLS = MIRRORS.slice(0, 2);
/** The two addresses that prove the network: the host, and the last of its mirrors. */
export const PROBE_URLS = { game: MIRRORS[0], pages: MIRRORS[MIRRORS.length - 1] };
/** The folder of the game's web pages, and two of them. */
export const WEB_PAGES: string = `${settings.VITE_API_HOST || (globalThis.location?.origin ?? '')}/torvessa/`;
export const TERMS_LINK = `${WEB_PAGES}terms`;
export const PRIVACY_LINK: string = settings.VITE_PRIVACY_LINK || `${WEB_PAGES}privacy`;
export const CONTACT_MAIL: string = settings.VITE_CONTACT_EMAIL || 'support@torvessa.example';
/** The address that shared results and the menu point to; else the page's own, whose query may open the account. */
export const APP_LINK: string = settings.VITE_APP_LINK || (globalThis.location?.href.split(/[?#]/)[0] ?? '');
/** The app's page in its store. */
export const STORE_LINK: string = settings.VITE_STORE_LINK || APP_LINK;
export const MAKER_NAME: string = settings.VITE_MAKER_NAME || 'Kestrune';

const listOf = (setting: unknown): string[] => String(setting ?? '').match(/[^\s,]+/g) ?? [];

/** The accounts that own the honorary profile pictures. */
export const HONORARY_UIDS = listOf(settings.VITE_HONORARY_UIDS);
/** Staff roles by account ("kimlik": identity). */
export const KIMLIK_ROL: Record<string, string> = Object.fromEntries(
  listOf(settings.VITE_STAFF_ROLES).map((entry) => entry.split(':')),
);
/** Words that are "forbidden" in a player's name. */
export const NICK_YASAK = [PRODUCT_NAME, ...listOf(settings.VITE_RESERVED_NAMES)].map((word) => word.toLowerCase());
