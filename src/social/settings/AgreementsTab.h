// The page "Your data" of the settings: what the player has agreed to, a copy of what is kept, and its end.
#pragma once

#include "engine/base/Lock.h"
#include "ui/popups/PopupTab.h"

namespace game {

class AgreementsTab : public PopupTabContent {
public:
    static constexpr const char* deleteDataPopup = "SettingsPopup/deleteDataConfim";
    static constexpr double patience = 10; // seconds until the screen is free again, whatever the server does

    std::vector<Ref<SceneNode>> serverLines; // seen where a server keeps something

    void termsOfUseClick();
    void privacyPolicy();
    void unloadMyData(); // a browser opens the copy
    void deleteMyData();

    void onShowed() override;
    static void describe(Describe<AgreementsTab>&);

private:
    Steplet fetchCopy();
    static bool openCopy(const std::string& url);

    Steplet fetching_;
};

}
