// A social network with friends, as the test names them.
#pragma once

#include "tests/support/KnownPlayer.h"

namespace game {

// Answers at once, within the call, from the lists that the test fills in.
class FriendlyNetwork : public KnownPlayer {
public:
    std::vector<std::string> playing{"greta", "mila", "jonas"}, invitable{"ben"};
    std::set<std::string> outOfReach; // whom no message gets to
    bool isSilent = false;
    std::vector<std::string> messages; // who got one

    FriendlyNetwork() : KnownPlayer("me") {}

    void meet() { onLogInSuccess(); } // loads the friends
    void introduce(const SocialUserPtr& one) { people_[one->id()] = one; }
    // Makes a user on first request and returns the same object from then on, unless introduce()
    // puts another in its place.
    SocialUserPtr person(const std::string& uid) {
        auto& one = people_[uid];
        if (!one) {
            one = std::make_shared<FakeSocialUser>(uid);
            one->setName(uid);
        }
        return one;
    }

    void getFriends(FriendsType type) override {
        SocialUsers friends;
        // InAppFriends gives only `playing`, InvitableFriends only `invitable`, and another type
        // both, those who play first.
        for (auto* list : {&playing, &invitable})
            if ((list == &playing ? type != FriendsType::InvitableFriends
                                  : type != FriendsType::InAppFriends))
                for (auto& uid : *list) friends.push_back(person(uid));
        onFriendsLoaded(friends, type);
    }
    void inviteFriends(const SocialUsers& friends, const std::string&) override {
        // When silent, no event is raised and deliver() doesn't run, so `messages` stays as it
        // was.
        if (!isSilent) friendsInviteComplete().raise(deliver(friends));
    }
    void sendNotification(const SocialUsers& friends, const std::string&) override {
        if (!isSilent) notificationSent().raise(deliver(friends));
    }
    bool isCapabilitySupported(SocialClientCapability) const override { return true; }

private:
    UserActionResults deliver(const SocialUsers& friends) {
        UserActionResults results;
        for (auto& one : friends) {
            // Everybody gets a result in the order asked; somebody out of reach gets false and
            // isn't added to `messages`.
            results.push_back({one, !outOfReach.contains(one->id())});
            if (results.back().result) messages.push_back(one->id());
        }
        return results;
    }

    std::map<std::string, SocialUserPtr> people_;
};

}
