import './extrapolation';
import './racerName';
import './loading/flow';
import './loading/screen';
