/*
 * Shows the player and the friends in one list by level, and sends a gift to the friend who is
 * tapped. takeFriends() hands the friends to the aggregator, whose completion event leads to
 * onFriends(); that one builds rows_ and passes their number to the list. fill() and onPressed()
 * get an index from the list and look it up in rows_, so both must keep the same order. While the
 * tab is open, watch() asks for new progress every 20 seconds.
 */
#include "social/windows/FriendsTab.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "engine/motion/Tween.h"
#include "goods/claims/PlayerWallet.h"
#include "social/friends/PlayerLevel.h"
#include "social/letters/PostBag.h"
#include "social/windows/PersonRow.h"

namespace game {

DESCRIBE(FriendsTab) {
    d.base<PopupTabContent>();
    d.field("list", &FriendsTab::list);
    d.field("nobody", &FriendsTab::nobody);
    d.field("asking", &FriendsTab::asking);
    d.field("inviting", &FriendsTab::inviting);
}

void FriendsTab::onShowed() {
    auto progress = D::i<UserProgressController>();
    auto bag = D::i<PostBag>();
    if (!progress || !bag) return;
    // The tab can be shown again and again, but its listeners stay after closing. Without this
    // flag each showing would add another set and replace the aggregator.
    if (!std::exchange(isListening_, true)) {
        friends_ = std::make_unique<FriendAgregator>();
        listen(friends_->aggregationComplete, {this, &FriendsTab::onFriends});
        listen(bag->changed, {this, &FriendsTab::refresh});
        listen(D::i<SocialRequestController>()->changed, {this, &FriendsTab::refresh});
        listen(progress->userResultsLoaded, {this, [this] {
                                                 if (nobody->isActive()) takeFriends(); // they come only now
                                             }});
    }
    takeFriends();
    startSteplet(watch());
}

void FriendsTab::takeFriends() {
    auto& all = D::i<UserProgressController>()->friends();
    nobody->setActive(all.empty());
    asking->setActive(!all.empty() && lacksLife());
    inviting->setActive(!asking->isActive());
    friends_->recieveFriends(all);
}

// An absent wallet or infinite lives count as lacking nothing. Otherwise it takes fewer lives than
// the maximum: 4 of 5 lacks one, 5 of 5 doesn't.
bool FriendsTab::lacksLife() {
    auto lives = PlayerWallet::of("life");
    return lives && !lives->isInfinited() && lives->value() < lives->incrementalMaxValue();
}

Steplet FriendsTab::watch() {
    for (;;) {
        friends_->loadUserProgress();
        co_yield RealSeconds{lookAgain};
    }
}

void FriendsTab::onFriends(const SocialUsersWithProgress& friends) {
    // Once filled, rows_ holds at least the player's own row, so this is true for the first result
    // alone. Later results leave the list where the player has scrolled it.
    bool isFirst = rows_.empty();
    int ownLevel = PlayerLevel::now();
    rows_ = friends;
    std::ranges::stable_sort(rows_, std::greater(), &SocialUserWithProgress::level);
    // The first friend who isn't ahead of the player. With levels 30, 20, 20, 10 and the player at
    // 20 the own row goes in at index 1, above friends of the same level.
    auto own = std::ranges::find_if(rows_, [&](auto& one) { return one.level() <= ownLevel; });
    own = rows_.insert(own, SocialUserWithProgress(SocialUserPtr()));
    list->show(int(rows_.size()), {this, &FriendsTab::fill});
    if (isFirst) list->scrollTo(int(own - rows_.begin()));
}

void FriendsTab::fill(int index, const Ref<SceneNode>& node) {
    auto row = node->get<PersonRow>();
    row->begin(index, {this, &FriendsTab::onPressed});
    auto& one = rows_[size_t(index)];
    int level = one.user() ? PlayerLevel::shown(one.level()) : PlayerLevel::shown(PlayerLevel::now());
    one.user() ? row->showFriend(one.user()) : row->showPlayer();
    row->showAbout(Text::format(Localization::get("level"), level), one.isStuck());
    std::string type = giftFor(one);
    bool isSent = one.user() && D::i<PostBag>()->isOnItsWay(type, one.user()->id());
    // A gift on its way hides the button for another one. The player's row passes an empty name,
    // which switches all ends off.
    row->showEnd(!one.user() ? "" : isSent ? "Sent" : one.isStuck() ? "Moves" : "Life");
}

// The gift flies to the friend's face.
void FriendsTab::onPressed(int index) {
    auto& one = rows_[size_t(index)];
    auto row = list->rowOf(index)->get<PersonRow>();
    auto picture = row->ends->at(one.isStuck() ? "Moves/Picture" : "Life/Picture");
    // A copy flies, and it is made before send(), since a change in the bag refills the rows. As a
    // child of the row it moves along when the list is scrolled.
    auto flying = instantiate(picture, row->node());
    flying->setPosition(picture->position());
    constexpr double flight = 0.5;
    Tween::move(flying, row->face->position(), flight).ease(Ease::InOutQuad).realTime();
    Tween::scale(flying, 0.5f, flight).ease(Ease::InQuad).realTime().onComplete([=] { destroy(flying); });
    D::i<PostBag>()->send(giftFor(one), one.user());
}

}
