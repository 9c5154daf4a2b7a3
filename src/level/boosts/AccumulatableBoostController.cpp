#include "level/boosts/AccumulatableBoostController.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Random.h"
#include "level/blocks/bonus/BonusEffects.h"
#include "level/blocks/bonus/BonusPlacer.h"
#include "models/elements/InGameModelsCollection.h"

namespace game {

DESCRIBE(AccumulatableBoostController) {
    d.base<Scriptlet>();
    d.field("blockViews", &AccumulatableBoostController::blockViews);
}

void AccumulatableBoostController::spawnAmulet(Vec3 from) { startSteplet(throwBonus(from)); }

Steplet AccumulatableBoostController::throwBonus(Vec3 from) {
    auto session = S::di<AbstractInGameCycleController>();
    while (!session->isUserInterventionAwaiting() || session->isSomethingHappening()) {
        if (session->currentGameResult() != GameResult::unknown) co_return;
        co_yield nullptr;
    }
    auto places = BonusPlacer::places(*session->grid());
    if (places.empty()) co_return;
    const std::string& view = blockViews[size_t(Random::shared().range(0, int(blockViews.size())))];
    auto& models = InGameModelsCollection::instance(); // the level needn't know it
    S::di<BonusEffects>()->carry(from, places[0],
                                 std::static_pointer_cast<BlockModel>(models.getModel(view)));
}

}
