/** Meshes of structures, under `assets`. */
export const COLLAPSE_FILES = { tower: 'collapse/tower.json', canopy: 'collapse/canopy.json' } as const;
