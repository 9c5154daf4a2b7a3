// A label that counts coins, in real time, and ends on exactly the last number.
#pragma once

#include "core/game.h"
#include "engine/ui/Label.h"

namespace game {

class CoinCount {
public:
    struct Way {
        double delay = 0, seconds = 1;
        std::string prefix = "";
    };
    static void run(const Ref<Label>& label, int from, int to, const Way& way);
};

}
