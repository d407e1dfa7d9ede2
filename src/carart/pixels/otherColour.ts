import type { Pixels } from './image';

/** What sets the drag race's opponent apart from the player, as a canvas filter. */
export const OTHER_COLOUR = 'hue-rotate(150deg) brightness(0.9)';

/** The same as a matrix: the shares of the old red, green and blue in each new channel. */
const RED = [-0.5175, 0.879, 0.5385];
const GREEN = [0.4221, 0.4844, -0.0064];
const BLUE = [0.0036, 1.5225, -0.6261];

/** Does what that filter does, for browsers whose canvas has none, as on iPhones. */
export function turnToOtherColour({ data }: Pixels): void {
  for (let at = 0; at < data.length; at += 4) {
    if (data[at + 3] === 0) continue;
    const red = data[at];
    const green = data[at + 1];
    const blue = data[at + 2];
    data[at] = RED[0] * red + RED[1] * green + RED[2] * blue;
    data[at + 1] = GREEN[0] * red + GREEN[1] * green + GREEN[2] * blue;
    data[at + 2] = BLUE[0] * red + BLUE[1] * green + BLUE[2] * blue;
  }
}
