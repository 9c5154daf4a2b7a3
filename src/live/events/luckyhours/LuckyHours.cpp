#include "live/events/luckyhours/LuckyHours.h"

#include "core/registry/ComponentProvider.h"
#include "models/ingame/InGameModel.h"

namespace game {

static constexpr std::string_view goldKey = "gold";

DESCRIBE(LuckyHours) { d.base<RuxaBaseSinglePlayerEvent>(); }

std::vector<std::string> LuckyHours::whyIsNotReadyLog() const {
    auto missing = RuxaBaseSinglePlayerEvent::whyIsNotReadyLog();
    if (!runParameters().hasKey(goldKey)) missing.push_back("It has no factor.");
    return missing;
}

bool LuckyHours::needToShowAdditionalArt(const std::shared_ptr<LvlModel>& level) const {
    return RuxaBaseSinglePlayerEvent::needToShowAdditionalArt(level) &&
           (!level || !level->inGame() || level->inGame()->goldMultiplier < 2);
}

// A run keeps the factor with which it began.
void LuckyHours::onReallyActivated() {
    goldMultiplier_ = std::max(1, progress_[goldKey].asInt());
    ComponentProvider::registerComponent<IMultiplier>(this);
    RuxaBaseSinglePlayerEvent::onReallyActivated();
}

void LuckyHours::stop() {
    goldMultiplier_ = 1;
    if (D::i<IMultiplier>().get() == this) ComponentProvider::registerComponent<IMultiplier>(nullptr);
}

void LuckyHours::onTimeout() {
    stop();
    RuxaBaseSinglePlayerEvent::onTimeout();
}

bool LuckyHours::deactivate() {
    stop();
    return RuxaBaseSinglePlayerEvent::deactivate();
}

}
