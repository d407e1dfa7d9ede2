import './racerName';
