// A process that fits the cars it is sent, one after the other.
import { fitCar } from './fitCar';

process.on('message', (car) => process.send?.(fitCar(String(car))));
