#include "level/boosts/LevelBoost.h"

#include "level/blocks/bonus/BonusPlacer.h"
#include "level/goals/InGameResource.h"
#include "models/config/RuxaResources.h"

namespace game {

namespace {

struct Effect {
    int moves = 0, seconds = 0;
    std::string view = {};
};
const std::map<std::string, Effect> effects{
    {RuxaResources::amuletMovesResourceName, {3, 10}},
    {RuxaResources::hornResourceName, {0, 0, "multicolorBlock"}},
    {RuxaResources::amuletBombResourceName, {0, 0, "tntBombBlockView"}},
};

}

bool LevelBoost::isKnown(const std::string& boost) { return effects.contains(boost); }

void LevelBoost::use(AbstractInGameCycleController& session, const std::string& boost) {
    auto found = effects.find(boost);
    if (found == effects.end()) return;
    auto& [moves, seconds, view] = found->second;
    if (moves)
        for (auto& resource : session.currentInGameResources())
            resource->modifyAmount(resource->isSeconds() ? seconds : moves);
    auto places = view.empty() ? CellPositions() : BonusPlacer::places(*session.grid());
    if (places.empty()) return;
    session.confirmActivityFor(0.4); // it appears
    BonusPlacer::place(*places[0], view);
}

}
