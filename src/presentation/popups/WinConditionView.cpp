#include "presentation/popups/WinConditionView.h"

#include "models/elements/InGameModelsCollection.h"
#include "presentation/board/ElementLooks.h"

namespace game {

DESCRIBE(WinConditionView) {
    d.base<Scriptlet>();
    d.field("elementPos", &WinConditionView::elementPos);
    d.field("countLabel", &WinConditionView::countLabel);
    d.field("completeChecker", &WinConditionView::completeChecker);
    d.field("failChecker", &WinConditionView::failChecker);
}

void WinConditionView::Show(const std::string& view, const std::string& count) {
    auto model = InGameModelsCollection::Instance().GetModel(view);
    if (auto* look = ElementLooks::Instance()->Find(view))
        elementPos->sprite = look->Icon(model ? model->LifeCount : 1);
    countLabel->text = count;
}

void WinConditionView::Mark(bool isCompleted) {
    if (completeChecker) completeChecker->setActive(isCompleted);
    if (failChecker) failChecker->setActive(!isCompleted);
}

}
