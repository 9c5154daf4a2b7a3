// The friends on one page, their letters on the other.
//
//   popups->openPopup(FriendsPopup::blueprintName, {.opened = FriendsPopup::letters()});      with the letters open
#pragma once

#include "engine/ui/Label.h"
#include "ui/popups/PopupTab.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

class FriendsPopup : public VexelUIPopup {
public:
    static constexpr const char* blueprintName = "Friends/friends";
    static constexpr double lookAgain = 20; // seconds, into the letter box

    Ref<PopupTab> friendsTab, lettersTab;
    Ref<SceneNode> badge; // the letters that wait, on their page
    Ref<Label> count;

    static Action<Ref<Popup>> letters();

    void onStart() override;
    void onEnable() override; // also when a window that lay over it has closed
    static void describe(Describe<FriendsPopup>&);

private:
    Steplet watch();
    void countLetters();

    std::unique_ptr<TabsController> tabs_;
    bool beginsWithLetters_ = false;
};

}
