/*
 * Applies a boost known only by its resource name, without a Boost object. One name raises the
 * level's counters, and others place the block whose model carries that name.
 */
#include "level/boosts/LevelBoost.h"

#include "level/blocks/bonus/BonusPlacer.h"
#include "level/goals/InGameResource.h"
#include "models/config/RuxaResources.h"
#include "models/elements/InGameModelsCollection.h"

namespace game {

namespace {

constexpr int moves = 3, seconds = 10;

bool givesMoves(const std::string& boost) { return boost == RuxaResources::amuletMovesResourceName; }

// Null when the boost places none.
std::shared_ptr<BlockModel> blockOf(const std::string& boost) {
    auto models = InGameModelsCollection::instance().getTypeModelCollection<BlockModel>();
    auto found = std::ranges::find(models, boost, &BlockModel::boost);
    // Without the check for an empty name, it would match the first model whose own boost is
    // empty.
    return boost.empty() || found == models.end() ? nullptr : *found;
}

}

bool LevelBoost::isKnown(const std::string& boost) { return givesMoves(boost) || blockOf(boost); }

void LevelBoost::use(AbstractInGameCycleController& session, const std::string& boost) {
    // Not only moves are raised: a counter in seconds gets 10, any other kind gets 3.
    if (givesMoves(boost))
        for (auto& resource : session.currentInGameResources())
            resource->modifyAmount(resource->isSeconds() ? seconds : moves);
    auto block = blockOf(boost);
    auto places = block ? BonusPlacer::places(*session.grid()) : CellPositions();
    // Ends before any activity is announced, and guarantees that places[0] exists below.
    if (places.empty()) return;
    session.confirmActivityFor(0.4); // it appears
    BonusPlacer::place(*places[0], block->view);
}

}
