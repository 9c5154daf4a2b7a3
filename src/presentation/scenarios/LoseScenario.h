// What follows when moves or time have run out, or when the player wants to leave: the offer to go on, the popup of the
// loss, another try. A level that doesn't count any more has none of these, and says so. Found through the scene's registry
// by whoever asks to leave.
#pragma once

#include "presentation/scenarios/LevelScenario.h"
#include "ui/popups/BackButtonReceiver.h"

namespace game {

class LoseScenario : public LevelScenario {
public:
    // Up to this level of the main season, counted from 0, there is no offer to go on.
    static constexpr int maxNoPreloseNum = 5;

    bool showPreExitPopup = true, isShowLosePopup = true;
    std::string preLosePopupResource = "PreLosePopup", losePopupResource = "LosePopup",
                preExitPopupResource = "ExitPopup";

    void displayPreExitPopup();                            // the player wants to leave
    void breakInGame();                                    // and does
    int preloseCounter() const { return preloseCounter_; } // how often the player was asked to go on

    static void describe(Describe<LoseScenario>&);

protected:
    void resumed() override;
    void finished() override;
    void onPreLose() override;
    void onGameLoss() override;

private:
    bool isOver() const; // the level doesn't count any more
    Steplet tellWhenOver();
    void sayOver(); // and leave
    Steplet showWhatIsMissing();
    void offerMore();
    bool canGoOn() const; // the player can pay for what would be offered
    void onPreLosePopupClosed(const Ref<Popup>& popup);
    void giveUp();
    void onLosePopupClosed(const Ref<Popup>& popup);
    void onPreExitPopupClosed(const Ref<Popup>& popup);
    LevelLost loss() const;

    Ref<BackButtonReceiver> backButton_;
    int preloseCounter_ = 0;
    std::vector<std::string> bought_;              // boosts for the next try
    bool isLeaving_ = false, isReplaying_ = false; // without a popup of the loss
    bool isSure_ = false;                          // likewise: has said in one that it is over
};

}
