import './dyno/screen';
import './garage/screen';
import './garage/tuningScreen';
