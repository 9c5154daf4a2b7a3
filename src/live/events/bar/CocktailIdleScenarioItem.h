// Somebody has a look at the cocktail while it is so far: an item of the lobby's queue, once a visit.
#pragma once

#include "lobby/life/IdleScenarioItem.h"

namespace game {

class CocktailIdleScenarioItem : public IdleScenarioItem {
public:
    int progressStart = 0, progressFinish = 0; // won levels, both included

    CocktailIdleScenarioItem() { varRequired = false; }
    bool isRemovable() const override { return true; }
    static void describe(Describe<CocktailIdleScenarioItem>&);

protected:
    bool hasCome() const override;
    bool isAnswered() const override { return false; }
    void answer() const override {}
};

}
