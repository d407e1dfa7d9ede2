import { beforeAll, beforeEach, vi } from 'vitest';
import { mulberry32 } from '../../core/random';
import { clearLevel } from '../../drive/level';
import { leaveModes } from '../../drive/mode';
import { loadGame } from '../../load';
import { loadMapCode } from '../../maps/code';
import { loadMissionCode } from '../code';

/** For a file of tests: the game with its missions and maps, without any picture, and the same chance in every test. */
export function withCargoMissions(seed: number): void {
  beforeAll(async () => {
    vi.stubGlobal(
      'Image',
      class {
        complete = true;
        naturalWidth = 9;
        addEventListener() {}
      },
    );
    loadGame();
    await loadMissionCode();
    await loadMapCode();
  });

  beforeEach(() => {
    const { random } = Math;
    Math.random = mulberry32(seed);
    return () => {
      leaveModes();
      clearLevel();
      Math.random = random;
    };
  });
}
