// The player's name and face. What was chosen counts with the button, and the game server learns of it.
//
// With any argument the player is asked to connect at once. Who is connected can take the picture that the network has.
#pragma once

#include "core/ports/ISocialNetworkService.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "lobby/avatars/AvatarView.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

class ChangeNamePopup : public VexelUIPopup {
public:
    static constexpr const char *userNameLocKey = "input_your_name", *pandaNameName = "Panda_Name",
                                *avatarFbName = "avatarFB"; // the node of the network's picture
    static constexpr int longestName = 16;                  // letters

    Ref<Label> userLabel;
    Ref<InputField> userNameInput, pandaNameInput;
    OnOffObjects pandaEnabledObjects; // while she can be given a name
    bool canNamePanda = false;        // everybody on this island calls her Panda
    Ref<SceneNode> containerParent;   // of the faces, in a layout
    Ref<SceneNode> place;             // of one of them, to be copied
    OnOffObjects fbLogin;             // the looks of who is connected
    Ref<AvatarView> fbAvatar;
    Ref<SceneNode> selectedAvatar; // lies over the chosen one
    Ref<Button> okButton, changeUserNameButton, changePandaNameButton;

    void continueButton();
    void loginToSocial();
    void objectiveInit(const PopupArguments& arguments) override;

    void onCreate() override;
    static void describe(Describe<ChangeNamePopup>&);

    static std::string cleanName(const std::string& typed); // one line, no tags, not too long

protected:
    void onShow(PopupState previous) override;

private:
    void showNames();
    void showFaces();
    void showSocial();
    void showSocialPicture(ISocialUser*);
    void onSessionChanged(bool hasWorked);
    void select(Ref<AvatarView> view);
    bool write(const char* variable, const Ref<InputField>& input, std::string& old);

    std::string oldUserName_, oldPandaName_, oldAvatarName_, selectedAvatarName_;
    Ref<AvatarView> selectOnShow_;
    SocialUserPtr asked_; // for its picture
};

}
