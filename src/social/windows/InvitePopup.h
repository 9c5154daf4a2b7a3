// Who gets a letter of one type: people who don't play yet an invitation, or friends the question for a life. All are ticked.
//
//   popups->openPopup(InvitePopup::blueprintName);                                         invites
//   popups->openPopup(InvitePopup::blueprintName, {.opened = InvitePopup::askForLives()});
#pragma once

#include "core/ports/ISocialUser.h"
#include "engine/ui/Label.h"
#include "social/friends/SocialUserWithProgress.h"
#include "social/windows/LongList.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

class InvitePopup : public VexelUIPopup {
public:
    static constexpr const char* blueprintName = "InvitePopup/bv_InvitePopup";

    Ref<Label> title, nobody; // the second in place of the list
    Ref<LongList> list;
    Ref<SceneNode> send, good; // the second one when there is nobody

    static Action<Ref<Popup>> askForLives();
    void objectiveInit(const PopupArguments& arguments) override; // the type of the letters

    void onSend();
    void onStart() override;
    static void describe(Describe<InvitePopup>&);

private:
    void show();
    void fill(int index, const Ref<SceneNode>& node);
    void onPressed(int index);
    void onSent(bool isSent);
    void showButton();

    std::string type_ = "ask_invite";
    SocialUsersWithProgress people_;
    bool isSending_ = false;
};

}
