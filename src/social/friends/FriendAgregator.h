// Joins friends with how far they are, whichever of the two comes first, sorted by their names.
//
//   friends_.aggregationComplete.add({this, &Page::onFriends});
//   friends_.recieveFriends(users);
//   friends_.loadUserProgress();
#pragma once

#include "social/friends/SocialUserWithProgress.h"
#include "social/friends/UserProgressController.h"

namespace game {

class FriendAgregator {
public:
    FriendAgregator();
    FriendAgregator(const FriendAgregator&) = delete;
    FriendAgregator& operator=(const FriendAgregator&) = delete;
    ~FriendAgregator() { stopListening(); }

    Event<SocialUsersWithProgress> aggregationComplete;

    void recieveFriends(SocialUsers users);
    void loadUserProgress();

private:
    void onResults(bool isLoaded, const UserResults& results);
    void agregate();
    void stopListening();

    Ref<UserProgressController> progress_;
    std::optional<SocialUsers> users_;
    std::optional<UserResults> results_;
};

}
