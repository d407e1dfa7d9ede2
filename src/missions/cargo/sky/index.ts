/** The mission's sky and weather. */

import './clouds/cells';
import './clouds/overRoad';
import './draw';
import './panelNight';
import './storm';
import './weather';
