/*
 * Follows one goal through its progressChanged event: the number left gives way to a tick once the
 * goal is reached, and reached is raised at that change. Whether the tick is active is the only
 * memory of whether it was stamped.
 */
#include "presentation/hud/GoalSign.h"

#include "engine/motion/Tween.h"

namespace game {

DESCRIBE(GoalSign) {
    d.base<Scriptlet>();
    d.field("icon", &GoalSign::icon);
    d.field("count", &GoalSign::count);
    d.field("tick", &GoalSign::tick);
}

void GoalSign::setGoal(const std::shared_ptr<WinCondition>& goal) {
    goal_ = goal;
    icon->show(goal->targetViews());
    goal->progressChanged.add({this, &GoalSign::showProgress});
    showProgress();
    Tween::cancelAll(tick); // it was reached before
}

void GoalSign::showProgress() {
    count->text = std::to_string(goal_->remaining());
    // The tick has to be read before it is switched on below, or a newly reached goal would look
    // like an old one.
    bool isReached = goal_->checkOnWin(), isNew = isReached && !tick->isActive();
    count->node()->setActive(!isReached);
    tick->setActive(isReached);
    if (!isNew) return;
    stamp();
    reached.raise();
}

void GoalSign::stamp() {
    constexpr double fall = 0.12;
    Tween::scale(tick, 1, fall).from(1.8f).ease(Ease::InQuad);
    // Starts as the fall ends, at 0.12 seconds, together with the jolt of the icon, so the tick
    // seems to strike it.
    Tween::scale(tick, 1.2f, 0.09).from(1).delay(fall).ease(Ease::OutQuad).pingPong(1);
    Tween::scale(icon->node(), 1, 0.2).from(0.88f).delay(fall).ease(Ease::OutBack);
}

void GoalSign::pulse() {
    for (auto& part : {icon->node(), count->node()})
        Tween::scale(part, 1, 0.25).from(1.35f).ease(Ease::OutBack);
}

void GoalSign::flash(double delay) {
    Tween::scale(tick, 1, 0.3).from(1.5f).delay(delay).ease(Ease::OutBack);
    Tween::colour(tick, tick->get<Image>()->colour, 0.3).from(Colour()).delay(delay);
}

}
