// The page "Me" of the settings: how the others see the player, what the player has done, and the number by which support knows
// this device.
#pragma once

#include "engine/ui/Label.h"
#include "social/profile/PlayerFigures.h"
#include "ui/popups/PopupTab.h"

namespace game {

class ProfileTab : public PopupTabContent {
public:
    Ref<SceneNode> avatarPlace;
    Ref<Label> playerName, rank, deviceIdLabel;
    Ref<Label> levelsWon, wonAtFirstTry, longestRow, thingsRestored, friendsHelped, firstDay;

    void openProfile(); // the choice of name and face
    void copyDeviceId();

    void onShowed() override;
    void onEnable() override;
    static void describe(Describe<ProfileTab>&);

private:
    void show();
    void showFigures(float share); // of what they will be: they count up
    PlayerFigures figures_;
    void onVariable(const std::string& name, const Value&);
    void onSessionChanged(bool) { show(); } // the account has a name
};

}
