#include "live/spare/StreakEventBonus.h"

#include "live/events/streak/StreakEvent.h"

namespace game {

DESCRIBE(StreakEventBonus) {
    d.base<SinglePlayerEventStartPopup>();
    d.field("rewards", &StreakEventBonus::rewards);
    d.field("resourceFactory", &StreakEventBonus::resourceFactory);
}

void StreakEventBonus::objectiveInit(const PopupArguments& arguments) {
    SinglePlayerEventStartPopup::objectiveInit(arguments);
    auto streak = singleEvent().as<StreakEvent>();
    int stage = streak ? streak->levelsProgress() - 1 : -1;
    for (int i = 0; i < int(rewards.size()); ++i)
        if (rewards[size_t(i)]) rewards[size_t(i)]->setActive(i == stage);
    auto product = streak ? streak->getProduct(stage) : nullptr;
    if (product && resourceFactory)
        for (auto& view : resourceFactory->buildProductRewardView(product)) view->node()->setActive(true);
}

}
