/** The plane's mesh and its atlas, under `assets`. */
export const PLANE_FILES = { mesh: 'cargo/plane.json', atlas: 'cargo/plane' } as const;
