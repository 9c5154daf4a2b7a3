/*
 * Watches the views one after another and raises executionFinished after the last.
 */
#include "lobby/spare/WaitTopPanelAnimScenarioItem.h"

#include "core/steplets/StepletRunner.h"

namespace game {

void WaitTopPanelAnimScenarioItem::execute() { StepletRunner::instance()->runSteplet(waitForHidden()); }

Steplet WaitTopPanelAnimScenarioItem::waitForHidden() {
    // The wait comes before the check, so even a hidden or null view takes a frame; a view already
    // passed isn't looked at again.
    for (auto& view : itemViews_) {
        do co_yield nullptr;
        while (view && !view->isHidden());
    }
    executionFinished.raise(this);
}

}
