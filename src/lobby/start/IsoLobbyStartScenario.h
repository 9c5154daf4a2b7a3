// Opens the island: nobody sees it before its ground, its things and its people are there. The main character
// is in view first, and again whenever the player comes back from another program.
//
// The scene "Preloader" brings the services and the data for it. Opened in another way the island is empty.
#pragma once

#include "lobby/scenarios/BaseLobbyStartScenario.h"

namespace game {

class IsoLobbyStartScenario : public BaseLobbyStartScenario {
public:
    // Variables of the story's scripts.
    static constexpr const char *lastInGameResult =
                                    "lastInGameResult", // "win", "lose", "exit"; empty: no level was played
        *turnsRemain = "turnsRemain", *hoursSinceLastSession = "hoursSinceLastSession";

    std::string heroine; // until she is there, all of the island is seen first

    void onEnable() override;
    void onFocus(bool isFocused) override;
    static void describe(Describe<IsoLobbyStartScenario>&);

protected:
    std::vector<std::string> missingParts() const override;
    void onPartsAwaited() override { startSteplet(wakeIsland()); }
    void fillLuaVariables() override;

private:
    static bool isIslandReady();
    static void showMainCharacter();
    static bool showWhatStrikes();
    bool lookOutForHeroine() const;
    bool showWhatIsReady() const;
    Steplet wakeIsland();
};

}
