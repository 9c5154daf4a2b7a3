// What lives on the island by night only, or by day.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"

namespace game {

class NightLife : public Scriptlet {
public:
    Ref<SceneNode> night, day;

    void onStart() override;
    static void describe(Describe<NightLife>&);

private:
    void follow();
};

}
