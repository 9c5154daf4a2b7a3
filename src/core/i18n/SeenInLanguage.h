// What is drawn on its node is seen in one language only, or in all but that.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class SeenInLanguage : public Scriptlet {
public:
    std::string language; // "Russian"
    bool inOthers = false;

    void onStart() override;
    static void describe(Describe<SeenInLanguage>&);

private:
    void update();
};

}
