import { KU, MSN } from '../missions/state';
import { polisYakitGizli } from './hooks';

// The police chase and the cargo plane lend the player a car, whose fuel (yakıt) is not the player's worry.
polisYakitGizli.define(function polisYakitGizli(): boolean {
  return MSN.on || KU.on;
});
