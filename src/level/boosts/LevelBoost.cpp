#include "level/boosts/LevelBoost.h"

#include "level/blocks/bonus/BonusPlacer.h"
#include "level/session/InGameResource.h"
#include "models/config/RuxaResources.h"

namespace game {

namespace {

struct Effect {
    int moves = 0, seconds = 0;
    std::string view = {};
};
const std::map<std::string, Effect> effects{
    {RuxaResources::AmuletMovesResourceName, {3, 10}},
    {RuxaResources::HornResourceName, {0, 0, "multicolorBlock"}},
    {RuxaResources::AmuletBombResourceName, {0, 0, "tntBombBlockView"}},
};

}

bool LevelBoost::IsKnown(const std::string& boost) { return effects.contains(boost); }

void LevelBoost::Use(AbstractInGameCycleController& session, const std::string& boost) {
    auto found = effects.find(boost);
    if (found == effects.end()) return;
    auto& [moves, seconds, view] = found->second;
    if (moves)
        for (auto& resource : session.CurrentInGameResources())
            resource->ModifyAmount(resource->IsSeconds() ? seconds : moves);
    auto places = view.empty() ? CellPositions() : BonusPlacer::Places(*session.Grid());
    if (places.empty()) return;
    session.ConfirmActivityFor(0.4); // it appears
    BonusPlacer::Place(*places[0], view);
}

}
