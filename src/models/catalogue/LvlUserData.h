// How far the player has got with a level. A state never goes back.
//
//   manager->applyUDModifications(
//       LvlUserData::createLvlStateModification(level->id, LvlUserData::LVL_STATE_COMPLETED));
#pragma once

#include "data/entities/GEUserData.h"

namespace game {

class LvlModel;

class LvlUserData : public GEUserData {
public:
    enum State {
        LVL_STATE_LOCKED,
        LVL_STATE_UNLOCKED,
        LVL_STATE_FAILED,
        LVL_STATE_COMPLETED,
        LVL_STATE_UNDEFINED,
    };

    explicit LvlUserData(GEModel& model);

    GEUDFieldNumeric state{*this, "state", LVL_STATE_LOCKED, SyncStrategy::Max};
    GEUDFieldNumeric score{*this, "score", 0, SyncStrategy::Max}; // the most moves that were ever left
    GEUDFieldNumeric tries{*this, "tries", 0,
                           SyncStrategy::Max}; // up to the first win; 0: nobody has counted

    std::shared_ptr<LvlModel> level() const;
    bool isComplete() const { return state.value() >= LVL_STATE_COMPLETED; }
    bool isWonAtFirstTry() const { return isComplete() && tries.value() <= 1; }

    static UDModifications createLvlStateModification(int levelId, int newState);
    UDModifications createTryModification() const;                // one more; none once it is won
    UDModifications createScoreModification(int movesLeft) const; // none if it was better before

    // Of any level: the level and its state before. Raised in the next frame.
    static inline Event<std::shared_ptr<LvlModel>, int> stateChangeEventHandler;

    static void describe(Describe<LvlUserData>&);
};

}
