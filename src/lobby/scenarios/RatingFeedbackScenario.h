// Asks the player once for an opinion in words, when the game's parameters want one and the player has come far enough.
#pragma once

#include "lobby/scenarios/AbstractScenarioItem.h"

namespace game {

class RatingFeedbackScenario : public AbstractScenarioItem {
public:
    static constexpr const char* feedbackShowed = "RatingFeedbackShowed"; // of this device
    static constexpr const char* feedbackPopup = "RatingFeedback";

    int lvlShowFrom = 25;                            // from this level on,
    std::string questShowFrom = "Q1_1_take_picture"; // or after this quest

    bool isRemovable() const override { return true; }
    bool isPopupScenario() const override { return shouldBeShowed(); }
    LobbyTurn turn() const override { return LobbyTurn::Question; }
    bool checkCondition() override { return true; }
    void execute() override;

    static void describe(Describe<RatingFeedbackScenario>&);

private:
    bool shouldBeShowed() const;
};

}
