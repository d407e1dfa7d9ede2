/** The container heist's code, which comes behind the first menu. */

import * as hooks from '../hooks';
import './camera';
import './drawing';
import './hud/hud';
import './hud/touches';
import './loan';
import './outcome';
import { silence } from './sound';
import './start';
import './tick';

hooks.silenceHeist.define(silence);

export function open(): void {}
