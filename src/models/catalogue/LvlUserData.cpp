/*
 * Prepares changes to a player's progress and reports changes of state. The create methods only
 * return modifications, which the caller has to apply; an empty result means that there is nothing
 * to change.
 */
#include "models/catalogue/LvlUserData.h"

#include "engine/base/Workers.h"
#include "models/catalogue/LvlModel.h"

namespace game {

DESCRIBE(LvlUserData) {
    d.base<GEUserData>().creates<GEUserData, GEModelRef>().tag(geUserDataSection, "lvls");
}

LvlUserData::LvlUserData(GEModel& model) : GEUserData(model) {
    state.valueChangeEvent.add([this](int64_t before, int64_t now) {
        // Handlers are looked for at the time of the change: with none then, nothing is posted.
        if (before == now || stateChangeEventHandler.isEmpty()) return;
        // The shared pointer keeps the level alive until the event is raised. By then its state
        // may have moved on, while `before` stays as captured.
        Workers::post([level = level(), before] { stateChangeEventHandler.raise(level, before); });
    });
}

std::shared_ptr<LvlModel> LvlUserData::level() const { return std::static_pointer_cast<LvlModel>(model()); }

UDModifications LvlUserData::createLvlStateModification(int levelId, int newState) {
    return {UDModification::createUDModification<LvlModel>(levelId, "state", {.value = newState})};
}

UDModifications LvlUserData::createTryModification() const {
    // Counting stops with the win, which isWonAtFirstTry depends on.
    if (isComplete()) return {};
    return {UDModification::createUDModification<LvlModel>(level()->id, tries.name(),
                                                           {.value = tries.value() + 1})};
}

UDModifications LvlUserData::createScoreModification(int movesLeft) const {
    // An equal score gives nothing either: with 5 stored, 5 moves change nothing and 6 do.
    if (movesLeft <= score.value()) return {};
    return {UDModification::createUDModification<LvlModel>(level()->id, "score", {.value = movesLeft})};
}

}
