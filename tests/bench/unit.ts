/** Unit tests have a time of their own, which only their timers move: on a busy machine every frame would look full. */
import './node';

performance.now = () => 0;
