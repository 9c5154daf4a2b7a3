#include "live/spare/StreakEventStartPopup.h"

namespace game {

DESCRIBE(StreakEventStartPopup) {
    d.base<SinglePlayerEventMainPopup>();
    d.field("rewards", &StreakEventStartPopup::rewards);
}

void StreakEventStartPopup::onStart() {
    SinglePlayerEventMainPopup::onStart();
    int behind = singleEvent() ? singleEvent()->levelsProgress() - 1 : 0;
    for (int i = 0; i < std::min(behind, int(rewards.size()) - 1); ++i) rewards[size_t(i)]->setActive(false);
}

}
