/** The script's build code, which servers compare with their minimum. The native app has its own. */
export const GAME_VC = 547;
