import './decision';
import './film/screen';
import './paddleTip';
import './pickers/starter';
import './training/coach';
import './training/reverseHint';
import './tutorial/overlay';

export { ustaLoad as loadFirstRun } from '../mentor/memory';
