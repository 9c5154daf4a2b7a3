/*
 * Shows who has the highest score among the results of the popup's level. onStart() takes them
 * from the cache or has them loaded; onTop() then asks the cache again, and show() fills in face
 * and line and lets the sign pop up. Without a story level or results the sign isn't touched.
 */
#include "social/level/BestFriendFace.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "engine/base/Text.h"
#include "engine/motion/Tween.h"
#include "presentation/popups/LevelTargetsPopup.h"
#include "presentation/rewards/StarsRewardProvider.h"
#include "social/friends/UserProgressController.h"

namespace game {

DESCRIBE(BestFriendFace) {
    d.base<Scriptlet>();
    d.field("view", &BestFriendFace::view);
    d.field("line", &BestFriendFace::line);
}

void BestFriendFace::onStart() {
    auto popup = node()->inParents<LevelTargetsPopup>();
    auto progress = D::i<UserProgressController>();
    if (!popup || !popup->currentLevel() || !progress ||
        !StarsRewardProvider::isOfStory(*popup->currentLevel()))
        return;
    level_ = popup->currentLevel()->name();
    if (auto known = progress->getCachedUserTop(level_, limit)) return show(*known);
    listen(progress->userTopsLoaded, {this, &BestFriendFace::onTop});
    progress->loadUsersTop(level_, limit);
}

void BestFriendFace::onTop(bool, const UserLevelResults&) {
    // The event's own results are ignored: the cache is asked for this level, and a sign that is
    // already active isn't filled twice.
    auto known = D::i<UserProgressController>()->getCachedUserTop(level_, limit);
    if (known && !view->node()->parent()->isActive()) show(*known);
}

void BestFriendFace::show(const UserLevelResults& top) {
    if (top.empty()) return;
    // Of equal scores the first in the list wins.
    auto& best = *std::ranges::max_element(top, {}, &UserLevelResult::score);
    auto sign = view->node()->parent();
    sign->setActive(true);
    view->setUser(best.user);
    line->text = Text::format(Localization::get("best_friend", best.score), best.score);
    constexpr double afterGoals = 0.5;
    Tween::scale(sign, 1, 0.3).from(0.f).delay(afterGoals).ease(Ease::OutBack).realTime();
    // The tween waits half a second; until then the sign must not stand there at full size.
    sign->setLocalScale({});
}

}
