#include "presentation/popups/WinConditionView.h"

#include "models/elements/InGameModelsCollection.h"
#include "presentation/looks/ElementLooks.h"

namespace game {

DESCRIBE(WinConditionView) {
    d.base<Scriptlet>();
    d.field("elementPos", &WinConditionView::elementPos);
    d.field("countLabel", &WinConditionView::countLabel);
    d.field("completeChecker", &WinConditionView::completeChecker);
    d.field("failChecker", &WinConditionView::failChecker);
}

void WinConditionView::show(const std::string& view, const std::string& count) {
    auto model = InGameModelsCollection::instance().getModel(view);
    if (auto* look = ElementLooks::instance()->find(view))
        elementPos->sprite = look->icon(model ? model->lifeCount : 1);
    countLabel->text = count;
}

void WinConditionView::mark(bool isCompleted) {
    if (completeChecker) completeChecker->setActive(isCompleted);
    if (failChecker) failChecker->setActive(!isCompleted);
}

}
