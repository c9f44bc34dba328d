#pragma once

// Measures a whole level, played and drawn, and prints it beside what is allowed. False when it is too slow.
bool MeasureLevels();
