#include "social/level/BestFriendFace.h"

#include "core/registry/ComponentProvider.h"
#include "engine/motion/Tween.h"
#include "models/config/HardLvlController.h"
#include "presentation/popups/LevelTargetsPopup.h"
#include "presentation/rewards/StarsRewardProvider.h"
#include "social/friends/UserProgressController.h"

namespace game {

DESCRIBE(BestFriendFace) {
    d.base<Scriptlet>();
    d.field("view", &BestFriendFace::view);
}

void BestFriendFace::onStart() {
    view->node()->setActive(false);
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
    auto known = D::i<UserProgressController>()->getCachedUserTop(level_, limit);
    if (known && !view->node()->isActive()) show(*known);
}

void BestFriendFace::show(const UserLevelResults& top) {
    if (top.empty()) return;
    auto& best = *std::ranges::max_element(top, {}, &UserLevelResult::score);
    view->node()->setActive(true);
    view->setUser(best.user);
    view->setRate(best.score);
    if (HardLvlController::isHardOrSuperHardLevel(*node()->inParents<LevelTargetsPopup>()->currentLevel()))
        view->node()->setLocalPosition({-16, -84, 0}); // below the sign that says so
    constexpr double afterGoals = 0.5;
    Tween::scale(view->node(), 1, 0.3).from(0.f).delay(afterGoals).ease(Ease::OutBack).realTime();
    view->node()->setLocalScale({});
}

}
