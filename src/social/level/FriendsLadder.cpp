/*
 * Lets the player's own row climb past the friends with lower scores on the level just won.
 * onStart() finds the level and gets its results from the cache or by loading; both ways lead
 * through onTop(), which starts show() once there is something to show. show() places the rows by
 * heightOf(), where rung 0 is the top one, and then swaps the player with one friend after the
 * other.
 */
#include "social/level/FriendsLadder.h"

#include "core/registry/ComponentProvider.h"
#include "engine/motion/Tween.h"
#include "lobby/avatars/UserAvatarContainer.h"
#include "presentation/popups/WinPopup.h"
#include "social/friends/UserProgressController.h"
#include "social/level/BestFriendFace.h"
#include "social/level/BvLevelCompleteFriendsGO.h"
#include "ui/sound/AudioManager.h"
#include "ui/view/NumberText.h"

namespace game {

DESCRIBE(FriendsLadder) {
    using T = FriendsLadder;
    d.base<Scriptlet>();
    d.field("ladder", &T::ladder);
    d.field("own", &T::own);
    d.field("ownFace", &T::ownFace);
    d.field("ownScore", &T::ownScore);
    d.field("rungHeight", &T::rungHeight);
    d.field("begin", &T::begin);
    d.field("climb", &T::climb);
}

void FriendsLadder::onStart() {
    ladder->setActive(false);
    // The first view's place in the scene is the top rung. It has to be read before show() moves
    // the views.
    top_ = views().at(0)->node()->localPosition().y;
    auto popup = node()->inParents<WinPopup>();
    auto progress = D::i<UserProgressController>();
    if (!popup || !popup->currentLevel() || !progress ||
        !StarsRewardProvider::isOfStory(*popup->currentLevel()))
        return;
    level_ = popup->currentLevel()->name();
    listen(progress->userTopsLoaded, {this, &FriendsLadder::onTop});
    // With cached results onTop() is called directly; its arguments don't matter, as it reads the
    // cache itself.
    progress->getCachedUserTop(level_, BestFriendFace::limit)
        ? onTop(true, {})
        : progress->loadUsersTop(level_, BestFriendFace::limit);
}

void FriendsLadder::onTop(bool, const UserLevelResults&) {
    auto progress = D::i<UserProgressController>();
    auto known = progress->getCachedUserTop(level_, BestFriendFace::limit);
    // show() makes the ladder active, so a later event doesn't start a second climb.
    if (known && !known->empty() && !ladder->isActive()) startSteplet(show(*known, progress->lastScore()));
}

std::vector<Ref<VexelSocialPlayerView>> FriendsLadder::views() const {
    std::vector<Ref<VexelSocialPlayerView>> views;
    for (auto& one : node()->get<BvLevelCompleteFriendsGO>()->friends)
        views.push_back(one->get<VexelSocialPlayerView>());
    return views;
}

// The player begins below all and passes those with fewer moves.
Steplet FriendsLadder::show(UserLevelResults top, int score) {
    // The results come as a copy, since this goes on over several frames, after the caller's are
    // gone.
    auto friends = views();
    // Friends with equal scores keep the order in which they came.
    std::ranges::stable_sort(top, std::greater(), &UserLevelResult::score);
    int count = int(std::min(top.size(), friends.size()));
    ladder->setActive(true);
    for (int i = 0; i < int(friends.size()); ++i) {
        friends[size_t(i)]->node()->setActive(i < count);
        // There is no result for this view; it was just hidden.
        if (i >= count) continue;
        friends[size_t(i)]->setUser(top[size_t(i)].user);
        friends[size_t(i)]->setRate(top[size_t(i)].score);
        friends[size_t(i)]->node()->setLocalPosition({0, heightOf(i), 0});
    }
    // One rung below the last friend: with three friends and a height of 102 that is 306 under the
    // top.
    own->setLocalPosition({0, heightOf(count), 0});
    ownScore->text = NumberText::of(score);
    // The own face is only a picture here and must not react to clicks.
    if (auto avatars = D::i<UserAvatarContainer>())
        if (auto face = avatars->createCurrentAvatarView(ownFace)) face->removeAllListeners();
    Tween::alpha(ladder, 1, 0.25).from(0.f).realTime();
    co_yield RealSeconds{begin};
    // With friends at 12, 9 and 5 and a score of 10, the player starts on rung 3, passes 5 and 9,
    // and stops on rung 1 below the 12. An equal score isn't passed. The list is sorted, so the
    // first friend who can't be passed ends the climb.
    for (int rung = count; rung > 0 && score > top[size_t(rung - 1)].score; --rung) {
        AudioManager::instance()->soundController().play("row_climbs");
        Tween::moveLocalY(own, heightOf(rung - 1), climb).ease(Ease::OutBack).realTime();
        // The friend who was passed takes the rung that the player leaves.
        Tween::moveLocalY(friends[size_t(rung - 1)]->node(), heightOf(rung), climb)
            .ease(Ease::InOutQuad)
            .realTime();
        co_yield RealSeconds{climb};
    }
}

}
