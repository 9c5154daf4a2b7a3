// A banner in the lobby for another game. There is none to advertise, so it goes as soon as it is there.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class RetargetBannerController : public Scriptlet {
public:
    std::string popupName;

    bool checkCondition() const { return false; } // whether it may be seen
    void onClick();

    void onCreate() override;
    static void describe(Describe<RetargetBannerController>&);
};

}
