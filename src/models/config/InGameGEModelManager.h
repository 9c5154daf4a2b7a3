// Links the levels: to what comes before them, to their episodes and seasons, to what starting and winning them
// changes, and to their boards.
#pragma once

#include "data/gem/BaseGEModelManager.h"

namespace game {

class InGameGEModelManager : public BaseGEModelManager {
public:
    static constexpr const char* episodeUnlockingProductName = "episodeUnlockingProduct";

    using BaseGEModelManager::BaseGEModelManager;

    void linkModels() override;
    void linkInGameSelectorAndLvls(); // once selectors have changed

protected:
    void onLoadComplete() override; // adds the resources that only the program knows
};

}
