// Tells the player once that friends can send letters, and offers to connect.
#pragma once

#include "lobby/scenarios/AbstractScenarioItem.h"
#include "ui/popups/Popup.h"

namespace game {

class FriendsScenarioItem : public AbstractScenarioItem {
public:
    static constexpr const char* shownKey = "lettersExplained"; // a persistent pref

    int fromLevel = 21;
    std::string popupName = "Friends/explain", loginPopup = "LoginPopup/fm_LoginPopup";

    bool isPopupScenario() const override { return true; }
    LobbyTurn turn() const override { return LobbyTurn::Question; }
    bool checkCondition() override;
    void execute() override;

    static void describe(Describe<FriendsScenarioItem>&);

private:
    void onClosed(const Ref<Popup>& popup);
};

}
