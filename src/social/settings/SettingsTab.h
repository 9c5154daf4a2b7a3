// The page of the settings with the player's switches and the ways to the makers of the game. What the device or the build
// doesn't have isn't there.
#pragma once

#include "engine/ui/Toggle.h"
#include "ui/popups/PopupTab.h"

namespace game {

class SettingsTab : public PopupTabContent {
public:
    Ref<Toggle> sound, music, vibration, notifications;
    Ref<SceneNode> switches, vibrationLine, notificationLine, supportLine;
    float crowdedScale = 0.76f; // of the switches, when all are there
    std::string languagePopup = "SettingsPopup/changeLanguage",
                ratePopup = "RatingCollection/RatingCollection",
                deleteProgressPopup = "SettingsPopup/deleteProgress";

    void selectLanguageClick();
    void openRatingPopup();
    void helpAndSupportClick();
    void onDeleteProgressButClick();

    void onCreate() override;
    void onShowed() override;
    static void describe(Describe<SettingsTab>&);

private:
    void followSwitches();
};

}
