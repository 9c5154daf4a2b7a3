// Carries a level from its beginning to what follows it: takes and gives the life, keeps the player's progress, offers
// more moves, and opens the popups of the result.
//
// The life goes with the first move, so looking at a level costs nothing. A won level gives it back.
#pragma once

#include "level/session/FMInGameCycleController.h"
#include "ui/popups/BackButtonReceiver.h"
#include "ui/popups/IPopupManager.h"

namespace game {

class LevelScenario : public Scriptlet {
public:
    static constexpr int MAX_NO_PRELOSE_NUM = 5; // up to this level, counted from 0, there is no offer

    void Init(Ref<FMInGameCycleController> session);
    void displayPreExitPopup(); // the pause button, and the back button

    static void describe(Describe<LevelScenario>&);

private:
    void onFirstStep();
    void onResult(GameResult before, GameResult now);
    void onWin();
    void showWinPopup();
    void onWinPopup(const Ref<Popup>& popup);
    void onPreLose();
    void onPreLosePopup(const Ref<Popup>& popup);
    void onLoss();
    void onLosePopup(const Ref<Popup>& popup);
    void onExitPopup(const Ref<Popup>& popup);
    void open(const std::string& name, Action<Ref<Popup>> opened,
              void (LevelScenario::*closed)(const Ref<Popup>&));
    void play(std::shared_ptr<LvlModel> level);
    void notify(const char* event);
    void takeBackButton();

    Ref<FMInGameCycleController> session_;
    Ref<BackButtonReceiver> backButton_;
    bool isStarted_ = false, isLeaving_ = false;
    int preloseCounter_ = 0; // how often the player was asked to go on
};

}
