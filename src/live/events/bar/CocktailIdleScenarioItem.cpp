/*
 * Lets the item come only while the cocktail event is registered, really activated and not
 * finished. With progressStart 3 and progressFinish 5 it comes at 3, 4 and 5 won levels, but not
 * at 6.
 */
#include "live/events/bar/CocktailIdleScenarioItem.h"

#include "core/registry/ComponentProvider.h"
#include "live/events/bar/CocktailEventController.h"

namespace game {

DESCRIBE(CocktailIdleScenarioItem) {
    d.base<IdleScenarioItem>();
    d.field("progressStart", &CocktailIdleScenarioItem::progressStart);
    d.field("progressFinish", &CocktailIdleScenarioItem::progressFinish);
}

bool CocktailIdleScenarioItem::hasCome() const {
    auto cocktail = D::i<CocktailEventController>();
    return cocktail && cocktail->isReallyActivated() && !cocktail->isFinished() &&
           cocktail->levelsProgress() >= progressStart && cocktail->levelsProgress() <= progressFinish;
}

}
