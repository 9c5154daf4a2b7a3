#include "live/spare/StreakEventController.h"

#include "core/registry/ComponentProvider.h"
#include "data/entities/AbstractGEManager.h"

namespace game {

DESCRIBE(StreakEventController) { d.base<StreakEvent>(); }

void StreakEventController::initBoosts() {
    if (getParameters().hasKey("productNames")) return StreakEvent::initBoosts();
    auto models = D::i<AbstractGEManager>()->getModelManager();
    for (auto [boost, product] : {std::pair("inGameMulticolorLimited", "streak_1"),
                                  {"inGameBombLimited", "streak_2"},
                                  {"additionalMoves5", "streak_3"},
                                  {"inGameBombLimited", "streak_4"},
                                  {"inGameMulticolorLimited", "streak_5"}})
        stages_.push_back({boost, models->getModel<ProductModel>(product)});
}

void StreakEventController::registerSelf() {
    ComponentProvider::registerComponent<StreakEventController>(this);
}

bool StreakEventController::startNewEvent() {
    setIntUserDataValue(maximumKey, 0);
    return StreakEvent::startNewEvent();
}

void StreakEventController::showProgress(Action<> done) {
    addSafeIdleScenario(
        LobbyTurn::Earned,
        [this](Action<> closed) {
            setIntUserDataValue(maximumKey, levelsProgress());
            openEventPopup(streakEventBonusPopup, std::move(closed));
        },
        [this] { return levelsProgress() > maxWonLevelsWithoutLose(); });
    done();
}

bool StreakEventController::needToShowAdditionalArt(const std::shared_ptr<LvlModel>& level) const {
    return levelsProgress() > 0 && StreakEvent::needToShowAdditionalArt(level);
}

}
