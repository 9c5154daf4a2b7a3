// Hides what is directly below its node while one of some popups is open.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class HiderByPopup : public Scriptlet {
public:
    std::vector<std::string> popups;

    void onStart() override;
    static void describe(Describe<HiderByPopup>&);

private:
    void follow();

    bool isHidden_ = false;
};

}
