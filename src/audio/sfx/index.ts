import './blowOff';
import './limiter';
