#include "presentation/hud/LevelHud.h"

#include "core/i18n/Localization.h"
#include "engine/base/Text.h"
#include "engine/motion/Tween.h"

namespace game {

namespace {

constexpr Colour plain{0.106f, 0.353f, 0.584f}, warning{0.85f, 0.13f, 0.25f};

}

DESCRIBE(LevelHud) {
    d.base<Scriptlet>();
    d.field("levelName", &LevelHud::levelName);
    d.field("counter", &LevelHud::counter);
    d.field("counterCaption", &LevelHud::counterCaption);
    d.field("panel", &LevelHud::panel);
    d.field("goals", &LevelHud::goals);
    d.field("sign", &LevelHud::sign);
}

void LevelHud::onCreate() { sign->node()->setActive(false); }

void LevelHud::show(const Ref<BaseInGameCycleController>& session) {
    levelName->setup(*session);

    for (auto& old : signs_) destroy(old->node());
    signs_.clear();
    for (auto& goal : session->currentWinConditions()) {
        if (!goal->winConditionModel->required) continue;
        auto one = instantiate(sign->node(), goals)->get<GoalSign>();
        one->node()->setActive(true);
        one->setGoal(goal);
        signs_.push_back(one);
    }
    float row = sign->node()->get<UiRect>()->size().y;
    panel->setSizeDelta({panel->sizeDelta().x, 290 + row * float(signs_.size())});

    resource_ = session->currentInGameResources().empty() ? nullptr : session->currentInGameResources()[0];
    if (!resource_) return;
    counterCaption->text = Localization::get(resource_->isMoves() ? "moves" : "seconds");
    resource_->amountChanged.add({this, [this] {
                                      showAmount();
                                      Tween::scale(counter->node(), 1, 0.25).from(1.2f).ease(Ease::OutBack);
                                  }});
    showAmount();
}

void LevelHud::showAmount() {
    int amount = resource_->amount();
    counter->text = std::to_string(amount);
    counter->colour = amount <= (resource_->isMoves() ? fewMoves : 2 * fewMoves) ? warning : plain;
}

Ref<GoalSign> LevelHud::signOf(const WinCondition& goal) const {
    auto found = std::ranges::find(signs_, &goal, [](auto& one) { return one->goal(); });
    return found == signs_.end() ? nullptr : *found;
}

Ref<GoalSign> LevelHud::signFor(const std::string& view) const {
    auto found = std::ranges::find_if(
        signs_, [&](auto& one) { return !one->goal()->checkOnWin() && one->goal()->isMatchedTarget(view); });
    return found == signs_.end() ? nullptr : *found;
}

}
