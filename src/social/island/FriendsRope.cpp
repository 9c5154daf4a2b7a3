/*
 * Hangs the nearest friends ahead and behind on a rope with the player between them. It waits for
 * the progress service, listens to its results and redraws from its cache at each answer, hiding
 * the rope when the cache is empty. Each redraw also compares the player's level with the one
 * stored at the last look. If a friend has been passed since, the two faces are put back in their
 * old order and an animation that swaps them is queued for the lobby.
 */
#include "social/island/FriendsRope.h"

#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Random.h"
#include "engine/motion/Tween.h"
#include "lobby/avatars/UserAvatarContainer.h"
#include "lobby/scenarios/LobbyIdleScenario.h"
#include "social/friends/PlayerLevel.h"
#include "social/friends/UserProgressController.h"
#include "social/letters/SocialRequestController.h"
#include "social/windows/FriendsPopup.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(FriendsRope) {
    using T = FriendsRope;
    d.base<Scriptlet>();
    d.field("rope", &T::rope);
    d.field("ahead", &T::ahead);
    d.field("behind", &T::behind);
    d.field("own", &T::own);
    d.field("ownFace", &T::ownFace);
    d.field("ownLevel", &T::ownLevel);
    d.field("notification", &T::notification);
    d.field("post", &T::post);
    d.field("icons", &T::icons);
    d.field("moreIcons", &T::moreIcons);
    d.field("ropeHeight", &T::ropeHeight);
    d.call("open", &T::open);
}

void FriendsRope::onStart() {
    // The places are noted before anything moves; lookForOvertaken() exchanges them and
    // changePlaces() brings the faces back to them.
    ownX_ = own->localPosition().x;
    behindX_ = behind->node()->localPosition().x;
    rope->setActive(false);
    startSteplet(begin());
    startSteplet(sway());
}

Steplet FriendsRope::begin() {
    while (!D::i<UserProgressController>()) co_yield nullptr; // it comes after the first lobby
    auto progress = D::i<UserProgressController>();
    // Listening comes before loading, because loadUsersResults() raises its event at once when it
    // can't ask.
    listen(progress->userResultsLoaded, {this, &FriendsRope::onResults});
    if (progress->cachedUserResults()) show();
    progress->loadUsersResults();
    if (auto letters = D::i<SocialRequestController>()) letters->refresh();
}

void FriendsRope::open() { D::i<IPopupManager>()->openPopup(FriendsPopup::blueprintName); }

// Null: there is none. The results of an answer that has failed are still those before.
void FriendsRope::onResults(bool, const UserResults&) { show(); }

const UserResult* FriendsRope::nearest(const UserResults& results, int ownLevel, bool isAhead) {
    const UserResult* nearest = nullptr;
    for (auto& one : results) {
        int level = one.level + 1;
        // Levels here are the ones to be won next, hence the one added above. A friend on the
        // player's own level counts as ahead.
        if ((level >= ownLevel) != isAhead) continue;
        // Ahead the lowest level wins, behind the highest. For a player at 30 and friends at 30,
        // 35, 28 and 12, that gives 30 ahead and 28 behind.
        if (!nearest || (level < nearest->level + 1) == isAhead) nearest = &one;
    }
    return nearest;
}

void FriendsRope::show() {
    auto progress = D::i<UserProgressController>();
    bool hasFriends = progress->cachedUserResults() && !progress->cachedUserResults()->empty();
    // Only a change moves the icons. Otherwise every answer would take another 48 units from the
    // column; when the rope goes, the same amount is given back.
    if (rope->isActive() != hasFriends) {
        rope->setActive(hasFriends);
        Vec2 rise(0, hasFriends ? ropeHeight : -ropeHeight);
        if (icons) icons->setSizeDelta(icons->sizeDelta() - rise);
        if (moreIcons) moreIcons->setAnchoredPosition(moreIcons->anchoredPosition() + rise);
    }
    if (!hasFriends) return;
    int level = PlayerLevel::now();
    auto hang = [&](const Ref<VexelSocialPlayerView>& view, const UserResult* one) {
        view->node()->setActive(one != nullptr);
        if (!one) return;
        view->setUser(one->user);
        view->setRate(PlayerLevel::shown(one->level + 1));
    };
    auto& results = *progress->cachedUserResults();
    hang(ahead, nearest(results, level, true));
    auto behindPlayer = nearest(results, level, false);
    hang(behind, behindPlayer);
    ownLevel->text = std::to_string(PlayerLevel::shown(level));
    auto avatars = D::i<UserAvatarContainer>();
    // show() runs at each answer, so the own face is made only while there is none yet.
    if (avatars && !ownFace->childCount())
        if (auto face = avatars->createCurrentAvatarView(ownFace)) face->removeAllListeners();
    lookForOvertaken(behindPlayer, level);
}

// The queue shows it once the island is quiet.
void FriendsRope::lookForOvertaken(const UserResult* behindPlayer, int level) {
    auto prefs = D::i<IPersistentPrefs>();
    auto queue = S::di<LobbyIdleScenario>();
    if (!prefs || !prefs->isReady() || !queue) return;
    int before = prefs->getInt(passedKey, 0);
    if (level == before) return;
    // Stored before the checks below, so each new level is looked at once, even when nobody was
    // passed.
    prefs->setInt(passedKey, level);
    // Zero means there was no look before, so nothing to compare. If the player went from 30 to
    // 32, a friend at 31 or 30 was level or ahead and has been passed; one at 29 was behind
    // already.
    if (!before || level < before || !behindPlayer || behindPlayer->level + 1 < before) return;
    // Each face takes the other's place for now, so the rope shows the old order until the queue
    // gets to the animation.
    own->setLocalPosition({behindX_, own->localPosition().y, 0});
    behind->node()->setLocalPosition({ownX_, behind->node()->localPosition().y, 0});
    int passed = PlayerLevel::shown(behindPlayer->level + 1);
    queue->addIdle([this, life = Ref<FriendsRope>(this), passed](Action<> done) {
        // If the rope is gone by then, done() is still called, or the queue would wait for it.
        life ? void(startSteplet(changePlaces(passed, done))) : done();
    });
}

Steplet FriendsRope::changePlaces(int level, Action<> done) {
    constexpr double swing = 0.5;
    struct Move {
        Ref<SceneNode> node;
        float to, turn;
    };
    for (auto& [node, to, turn] : {Move{own, ownX_, -14}, Move{behind->node(), behindX_, 14}}) {
        // The faces cross in half a second, each turning its own way as it goes.
        Tween::moveLocalX(node, to, swing).ease(Ease::InOutQuad);
        Tween::rotateLocal(node, {0, 0, turn}, swing / 2).ease(Ease::InOutQuad).pingPong(1);
    }
    co_yield Seconds{swing};
    // The post would lie behind the notification, so it is away until that has been shown. Only
    // then does done() let the queue go on.
    post->setActive(false);
    co_yield notification->show(level);
    post->setActive(true);
    done();
}

// A gust now and then.
Steplet FriendsRope::sway() {
    for (;;) {
        co_yield Seconds{Random::shared().range(7.0, 14.0)};
        double delay = 0;
        for (auto& node : {ahead->node(), own, behind->node()}) {
            Tween::rotateLocal(node, {0, 0, 4}, 0.7).delay(delay).ease(Ease::InOutQuad).pingPong(3);
            // The faces start 0, 0.12 and 0.24 seconds after the gust, so it seems to run along
            // the rope.
            delay += 0.12;
        }
    }
}

}
