#pragma once

namespace game {

// A rough score of the device: its processor, memory and screen. Some hundred is usual.
class PerformanceEstimater {
public:
    static int getLevel();
};

}
