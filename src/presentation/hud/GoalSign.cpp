#include "presentation/hud/GoalSign.h"

#include "engine/motion/Tween.h"
#include "models/elements/InGameModelsCollection.h"
#include "presentation/looks/ElementLooks.h"

namespace game {

DESCRIBE(GoalSign) {
    d.base<Scriptlet>();
    d.field("icon", &GoalSign::icon);
    d.field("count", &GoalSign::count);
    d.field("tick", &GoalSign::tick);
}

void GoalSign::setGoal(const std::shared_ptr<WinCondition>& goal) {
    goal_ = goal;
    const std::string& view = goal->targetViews()[0];
    auto model = InGameModelsCollection::instance().getModel(view);
    if (auto look = ElementLooks::instance()->find(view))
        icon->sprite = look->icon(model ? model->lifeCount : 1);
    goal->progressChanged.add({this, &GoalSign::showProgress});
    showProgress();
}

void GoalSign::showProgress() {
    count->text = std::to_string(goal_->remaining());
    count->node()->setActive(!goal_->checkOnWin());
    tick->setActive(goal_->checkOnWin());
}

void GoalSign::pulse() {
    for (auto& part : {icon->node(), goal_->checkOnWin() ? tick : count->node()})
        Tween::scale(part, 1, 0.25).from(1.35f).ease(Ease::OutBack);
}

}
