/** One line of the bench's table. */
export interface Figure {
  name: string;
  value: number;
  unit: string;
  /** What the value is held against, such as "under 20". */
  reference?: string;
}
