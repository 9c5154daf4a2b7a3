// A button that turns day into night at once, and back.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class DayTimeChanger : public Scriptlet {
public:
    void onClick();
    static void describe(Describe<DayTimeChanger>&);

private:
    bool isDay_ = true;
};

}
