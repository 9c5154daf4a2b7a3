// A bubble that tells what one of the chests holds, and how full it is.
#pragma once

#include "engine/ui/Label.h"
#include "goods/views/ResourceViewFactoryMap.h"
#include "live/tournaments/core/TournamentControllerWithSubTargets.h"

namespace game {

class CollectTournamentRewardBlob : public Scriptlet {
public:
    Ref<ResourceViewFactoryMap> resourceBlob;
    Ref<Label> teamTargetsText; // may be missing

    void inject(Ref<TournamentControllerWithSubTargets> controller) { controller_ = std::move(controller); }
    void openRewardBlob(int teamTarget); // counted from 0
    void moveRewardBlob(const Ref<SceneNode>& target) {
        resourceBlob->node()->setPosition(target->position());
    }

    static void describe(Describe<CollectTournamentRewardBlob>&);

private:
    Ref<TournamentControllerWithSubTargets> controller_;
};

}
