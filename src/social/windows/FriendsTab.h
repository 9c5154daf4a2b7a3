// All friends who play, the farthest first, and the player among them. A tap sends one of them a life, or moves to who is stuck.
#pragma once

#include "social/friends/FriendAgregator.h"
#include "social/windows/LongList.h"
#include "ui/popups/PopupTab.h"

namespace game {

class PersonRow;

class FriendsTab : public PopupTabContent {
public:
    Ref<LongList> list;
    Ref<SceneNode> nobody;   // in place of the list
    Ref<SceneNode> asking;   // who lacks a life, and has whom to ask
    Ref<SceneNode> inviting; // everybody else

    void onShowed() override;
    void onClosed() override { stopAllSteplets(); }
    static void describe(Describe<FriendsTab>&);

private:
    static constexpr double lookAgain = 20; // seconds

    void takeFriends();
    Steplet watch();
    void onFriends(const SocialUsersWithProgress& friends);
    void fill(int index, const Ref<SceneNode>& node);
    void onPressed(int index);
    void refresh() { list->refresh(); }
    static bool lacksLife();
    static std::string giftFor(const SocialUserWithProgress& one) {
        return one.isStuck() ? "send_moves" : "send_life";
    }

    std::unique_ptr<FriendAgregator> friends_;
    SocialUsersWithProgress rows_; // one without a user is the player
    bool isListening_ = false;
};

}
