/** A forward gear's number; 0 for neutral and reverse. */
export const gearNumber = (gear: string): number => (gear === 'N' || gear === 'R' ? 0 : Number(gear) || 0);
