import './extrapolation';
import './racerName';
