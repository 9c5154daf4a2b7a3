// Shows that one of several banners for another game which the parameters "retargetBanner" choose, else the first one.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"

namespace game {

class RetargetPackSelector : public Scriptlet {
public:
    std::vector<Ref<SceneNode>> packs;

    void onStart() override;
    static void describe(Describe<RetargetPackSelector>&);

private:
    void update();
};

}
