import './lorries/driving';
import './lorries/spawn';
import './others/opponents';
import './others/traffic';
import './own/caliperSplit';
import './own/car';
import './own/laneEntry';
