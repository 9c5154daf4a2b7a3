// Says how many miles a won level brings.
#pragma once

#include "engine/ui/Label.h"
#include "live/events/framework/SinglePlayerEventStartPopup.h"

namespace game {

class BattlePassPointsInfoPopup : public SinglePlayerEventStartPopup {
public:
    std::vector<Ref<Label>> amounts; // at the first try, the second, …

    void objectiveInit(const PopupArguments& arguments) override;
    static void describe(Describe<BattlePassPointsInfoPopup>&);
};

}
