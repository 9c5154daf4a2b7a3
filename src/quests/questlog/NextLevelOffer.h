// The first levels lead back to the island, where their stars are wanted. Once the quest that the parameter
// "showNextLevelButtonRequiredQuest" names is over, a won level offers the next one, unless a reward waits on the island.
#pragma once

#include "core/game.h"
#include "core/ports/IStartService.h"
#include "engine/base/Type.h"
#include "presentation/popups/INextLevelOffer.h"

namespace game {

class NextLevelOffer : public std::enable_shared_from_this<NextLevelOffer>,
                       public IStartService,
                       public INextLevelOffer {
public:
    static constexpr const char* requiredQuest = "showNextLevelButtonRequiredQuest";

    void make() override;
    bool isNextLevelOffered() const override;
    int callingTasks() const override;
    static void describe(Describe<NextLevelOffer>&);
};

}
