import { modeHas } from '../drive/mode';

/** Whether the fuel (yakıt) gauge and its warnings are hidden: a lent car's fuel is not the player's worry. */
const polisYakitGizli = (): boolean => modeHas('hidesFuel');

export { polisYakitGizli as fuelHidden };
