/*
 * Waits, frame by frame, until a logged-in network has a cached list of friends, then loads their
 * small pictures one at a time. Each finished picture calls back and starts the next, with
 * currentFriend_ marking the one in progress.
 */
#include "net/social/FriendAvatarLoader.h"

#include "core/registry/ComponentProvider.h"
#include "engine/base/Describe.h"

namespace game {

DESCRIBE(FriendAvatarLoader) { d.base<Scriptlet>(); }

void FriendAvatarLoader::onFrame() {
    auto social = friends_ ? nullptr : D::i<ISocialNetworkService>();
    if (!social || !social->isLogIn()) return;
    // Without a list yet, friends_ stays unset and the next frame asks again.
    friends_ = social->getCachedFriends(FriendsType::InAppFriends);
    if (!friends_) return;
    if (friends_->size() > mostPictures) friends_->resize(mostPictures);
    loadNext();
}

void FriendAvatarLoader::loadNext() {
    for (; currentFriend_ < friends_->size(); ++currentFriend_) {
        auto& one = *(*friends_)[currentFriend_];
        auto picture = one.profilePicture();
        if (!picture || picture->isPictureLoaded()) continue;
        one.profilePictureLoadingComplete().add({this, &FriendAvatarLoader::onPictureLoaded});
        return one.loadProfilePicture(64, 64);
    }
}

void FriendAvatarLoader::onPictureLoaded() {
    // Must come before the increment, because the handler is looked up through currentFriend_.
    stopListening();
    ++currentFriend_;
    loadNext();
}

void FriendAvatarLoader::stopListening() {
    if (friends_ && currentFriend_ < friends_->size())
        (*friends_)[currentFriend_]->profilePictureLoadingComplete().remove(
            {this, &FriendAvatarLoader::onPictureLoaded});
}

}
