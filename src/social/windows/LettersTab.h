// The letters of friends: what they send is taken here, and who asks gets a life. What came by itself is read here once.
#pragma once

#include "social/letters/SocialRequestController.h"
#include "social/windows/LongList.h"
#include "ui/popups/PopupTab.h"

namespace game {

class PersonRow;

class LettersTab : public PopupTabContent {
public:
    Ref<LongList> list;
    Ref<SceneNode> nobody;  // in place of the list
    Ref<SceneNode> takeAll; // the button

    void onShowed() override;
    void onClosed() override;
    void onTakeAll();

    void onDestroy() override { stopListening(); }
    static void describe(Describe<LettersTab>&);

    static UserRequests waiting(); // those that can be answered, the newest first

private:
    void stopListening();
    void show();
    void closeRows(const UserRequests& before);
    void fill(int index, const Ref<SceneNode>& node);
    void onPressed(int index);
    void onTaken(const UserRequest& letter);
    static bool canTake(const UserRequest& letter);

    UserRequests rows_, news_;
    bool isListening_ = false;
};

}
