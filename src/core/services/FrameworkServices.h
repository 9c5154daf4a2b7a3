// Brings the services of the framework into being, for the start of the program: the clock, the debug profile, the
// log, the game events, the program's state, the player's settings, the screen's status and the device's id. They last
// until the program ends. A second call does nothing.
#pragma once

namespace game {

class FrameworkServices {
public:
    static void start();
};

}
