// Before a level is lost: what has burst in it for the stall, and would be gone.
#pragma once

#include "engine/ui/Label.h"
#include "live/events/framework/EventMovesEndPopup.h"

namespace game {

class CollectEventMovesEndPopup : public EventMovesEndPopup {
public:
    std::vector<Ref<Label>> progressText; // on pictures; their nodes have the names of the blocks' views

    void objectiveInit(const PopupArguments& arguments) override;
    static void describe(Describe<CollectEventMovesEndPopup>&);
};

}
