// What has to be done for a thing on the list, and how much of it is done.
#pragma once

#include "engine/ui/Label.h"
#include "live/events/cascade/CascadeSinglePlayerEvent.h"

namespace game {

class CascadeThingView : public Scriptlet {
public:
    std::vector<Ref<SceneNode>> pictures; // with the names of the blocks' views, "lvl" or "streak"
    Ref<Label> progressText;

    void show(const TargetSettings& target, int progress);

    static void describe(Describe<CascadeThingView>&);
};

}
