/*
 * Builds a row of signs by copying a hidden template, either from a level's board before play or
 * from the goals of a played one. Both ways clear the old row and go through add(), which sets the
 * delay of a sign and the scale of the row by how many there are already.
 */
#include "presentation/popups/WinConditionViews.h"

#include "engine/base/Text.h"
#include "engine/motion/Tween.h"
#include "models/catalogue/RuxaLevelManager.h"
#include "models/ingame/LobbyData.h"

namespace game {

DESCRIBE(WinConditionViews) {
    d.base<Scriptlet>();
    d.field("sign", &WinConditionViews::sign);
    d.field("roomFor", &WinConditionViews::roomFor);
}

void WinConditionViews::onCreate() { sign->node()->setActive(false); }

// With the board there, `shown` is called before this returns; otherwise after loading, and not at
// all without a level manager.
void WinConditionViews::showTargets(const std::shared_ptr<LvlModel>& level, Action<> shown) {
    level_ = level;
    shown_ = std::move(shown);
    clear();
    if (level_->inGame()) return showBoard();
    auto levels = RuxaLevelManager::instance();
    if (levels) levels->loadInGame(level_, {this, &WinConditionViews::showBoard});
}

void WinConditionViews::showBoard() {
    // Reads level_ as it is now, which a later showTargets() may have replaced since the loading
    // began.
    if (!sign || !level_->inGame()) return; // the window may have been closed meanwhile
    LobbyData summary;
    summary.update(*level_->inGame());
    // Two loads may answer one after the other; the second mustn't add to the signs of the first.
    clear();
    auto way = level_->inGame()->tunnel.getPathMarks();
    for (auto& goal : level_->inGame()->winConditionModels) // the summary counts things only
        if (dynamic_cast<TunnelWinConditionModel*>(goal.get()) && !way.empty())
            add({"characterBlockView"}, std::to_string(way.front() + 1)); // into the first place, too
    for (auto& targets : summary.fullTargets) {
        std::vector<std::string> views;
        for (auto& target : targets) views.push_back(target.targetView);
        // One sign stands for a whole group of targets, with the amount of its first, so a group
        // mustn't be empty.
        add(views, std::to_string(targets[0].targetAmount));
    }
    shown_();
}

void WinConditionViews::showGoals(const std::vector<std::shared_ptr<WinCondition>>& goals, bool areMarked) {
    clear();
    for (auto& goal : goals) {
        // Goals that are not required are left out, and without marks the reached ones too.
        if (!goal->winConditionModel->required || (!areMarked && goal->checkOnWin())) continue;
        // Capped, so 12 of 10 reads "10/10".
        int done = std::min(goal->currentValue(), goal->requiredValue());
        auto view = add(goal->targetViews(), areMarked ? Text::format("{0}/{1}", done, goal->requiredValue())
                                                       : std::to_string(goal->remaining()));
        if (areMarked) view->mark(goal->checkOnWin());
    }
}

Ref<WinConditionView> WinConditionViews::add(const std::vector<std::string>& views,
                                             const std::string& count) {
    constexpr double interval = 0.08, first = 0.08; // seconds
    auto one = instantiate(sign->node(), node())->get<WinConditionView>();
    one->node()->setActive(true);
    one->show(views, count);
    one->node()->setLocalScale({});
    Tween::scale(one->node(), 1, 0.3)
        .delay(first + interval * double(views_.size()))
        .ease(Ease::OutBack)
        .realTime();
    views_.push_back(one);
    // The whole row shrinks, not the sign: with room for 3, four signs give 0.75.
    node()->setLocalScale(Vec3(1, 1, 1) * std::min(1.f, roomFor / float(views_.size())));
    return one;
}

bool WinConditionViews::isNear(const std::vector<std::shared_ptr<WinCondition>>& goals) {
    int missing = 0, wanted = 0;
    for (auto& goal : goals)
        if (goal->winConditionModel->required) missing += goal->remaining(), wanted += goal->requiredValue();
    // 5 of 50 missing is near, 6 of 50 isn't; 3 of 9 is, 3 of 8 isn't. With nothing missing it is
    // true as well.
    return missing == 1 || missing * 10 <= wanted || (missing <= 3 && missing * 3 <= wanted);
}

void WinConditionViews::clear() {
    // The list is empty before the nodes go, so that delays and scale start anew.
    for (auto& view : std::exchange(views_, {})) destroy(view->node());
}

}
