/*
 * Decides which lesson the window shows; the two conditions exclude each other, because both rest
 * on canServeSomebody().
 */
#include "live/events/bar/JuiceBarMainPopupTutorials.h"

#include "live/events/bar/JuiceBar.h"

namespace game {

DESCRIBE(JuiceBarMainPopupTutorial2) { d.base<AccentTutorialWithDifferentButtons>(); }
DESCRIBE(JuiceBarMainPopupTutorial3) { d.base<AccentTutorialWithDifferentButtons>(); }

// Missed orders are passed over, so an order that is gone can't start a lesson. Without orders the
// answer is false.
static bool canServeSomebody(const CollectSinglePlayerEvent& bar) {
    for (int i = 0; i < int(bar.activeOrders().size()); ++i)
        if (!bar.activeOrders()[size_t(i)]->isMissed() && bar.orderCanBeCompletedBasically(i)) return true;
    return false;
}

bool JuiceBarMainPopupTutorial2::needToShowTutorial() const {
    auto bar = e.as<JuiceBar>();
    return AccentSceneNodeTutorial::needToShowTutorial() && bar && canServeSomebody(*bar);
}

bool JuiceBarMainPopupTutorial3::needToShowTutorial() const {
    auto bar = e.as<JuiceBar>();
    // The last condition keeps the lesson away when the hinted juice can't be converted.
    return AccentSceneNodeTutorial::needToShowTutorial() && bar && !canServeSomebody(*bar) &&
           bar->isConvertationPossible(bar->hintElement().view);
}

}
