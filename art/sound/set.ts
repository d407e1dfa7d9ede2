import type { Job } from '../lib/job';
import { timbresJob, wavetableJob } from './fit/jobs';

export const jobs = (): Job[] => [wavetableJob, timbresJob];
