/*
 * At the start this counts the latest losses in a row of the session's level and, once there are
 * enough, shows one piece of advice in a bubble. Advice on goals that are still open comes before
 * the general kind. Each further loss moves on through that list, and the two windows of one loss
 * take neighbouring entries.
 */
#include "presentation/popups/LossAdvice.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/motion/Tween.h"
#include "level/board/AbstractInGameCycleController.h"
#include "level/goals/WinCondition.h"
#include "models/catalogue/ILevelsProfile.h"
#include "models/catalogue/LvlModel.h"

namespace game {

DESCRIBE(LossAdvice) {
    d.base<Scriptlet>();
    d.field("things", &LossAdvice::things);
    d.field("generalKeys", &LossAdvice::generalKeys);
    d.field("bubble", &LossAdvice::bubble);
    d.field("words", &LossAdvice::words);
}

namespace {

// The attempt that is just being lost is among them.
int lossesInARowOf(const LvlModel& level) {
    auto profile = D::i<ILevelsProfile>();
    if (!profile) return 0;
    int all = profile->lostAttempts(level.title(), level.episode() ? level.episode()->name() : "");
    // Grows while the last n + 1 attempts hold more than n losses, which means that all of them
    // were lost. If the third last was won, the counts are 1, 2 and again 2, so it stops at 2.
    int inARow = 0;
    while (inARow < all && profile->recentLosses(inARow + 1) > inARow) ++inARow;
    return inARow;
}

}

// The window that offers to go on may come first, and says something else.
void LossAdvice::onStart() {
    bubble->node()->setActive(false);
    auto session = S::di<AbstractInGameCycleController>();
    int losses = session ? lossesInARowOf(*session->currentLvl()) : 0;
    // Without a session the count is 0; what follows relies on lossesInARow being above that.
    if (losses < lossesInARow) return;
    bool isSecond = session->currentGameResult() != GameResult::preLoss;
    auto keys = keysFor(*session);
    // With five keys, one loss past the limit gives entry 2 in the first window and 3 in the
    // second; three past it give 6, which wraps round to 1.
    say(Localization::get(keys[size_t(2 * (losses - lossesInARow) + isSecond) % keys.size()]));
}

std::vector<std::string> LossAdvice::keysFor(const AbstractInGameCycleController& session) const {
    std::vector<std::string> keys;
    auto add = [&](const std::string& view) {
        auto* thing = things->getHintFor(view);
        auto& colours = BlockModel::basicColoredViews;
        std::string key = thing                               ? "advice_" + thing->tag
                          : std::ranges::count(colours, view) ? "advice_colour"
                                                              : "";
        // Goals of two colours both lead to advice_colour, which is taken once so that the player
        // doesn't get it twice in a row.
        if (Localization::exists(key) && !std::ranges::count(keys, key)) keys.push_back(key);
    };
    for (auto& goal : session.currentUnexecutedWinConditions())
        std::ranges::for_each(goal->targetViews(), add);
    // These also keep the list from being empty when no goal has advice, since onStart divides by
    // its size.
    std::ranges::copy(generalKeys, std::back_inserter(keys));
    return keys;
}

void LossAdvice::say(const std::string& text) {
    constexpr float widest = 330;
    constexpr Vec2 frame{56, 40};
    bubble->node()->setActive(true);
    // Opened to the widest first, so that the text is measured with that room; then it shrinks to
    // fit. A text of 200 by 40 gives a bubble of 258 by 82.
    bubble->setSizeDelta({widest, widest});
    words->text = text;
    bubble->setSizeDelta(words->textSize() + frame + Vec2(2, 2));
    // Starts from nothing, so it stays unseen during the delay.
    bubble->node()->setLocalScale({0, 0, 1});
    Tween::scale(bubble->node(), 1, 0.25).delay(0.7).ease(Ease::OutBack).realTime();
}

}
