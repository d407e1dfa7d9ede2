import { hook } from '../../core/hook';
