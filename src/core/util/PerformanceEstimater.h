// A rough score of the device: its processor, memory and screen. Some hundred is usual.
#pragma once

namespace game {

class PerformanceEstimater {
public:
    static int getLevel();
};

}
