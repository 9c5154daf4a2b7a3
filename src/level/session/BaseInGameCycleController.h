// Loads the board, counts steps and goals, and decides the result.
//
//   session->loadLvl(level);  session->startGame();  session->resume();
//
// Results come only when the board is at rest: reaching the last goal with the last move wins.
#pragma once

#include "level/board/AbstractInGameCycleController.h"
#include "level/board/DamagingManager.h"
#include "level/collapse/CollapseSolver.h"
#include "level/goals/InGameResource.h"
#include "level/goals/WinCondition.h"
#include "level/session/IdleTime.h"
#include "models/catalogue/LvlModel.h"

namespace game {

struct SessionEvent;

class BaseInGameCycleController : public AbstractInGameCycleController {
public:
    static constexpr int inactivityFrames = 3;

    void loadLvl(std::shared_ptr<LvlModel> lvl) override; // its board must be there
    void startGame() override;
    void resume() override;
    void pause() override;
    void finishGame() override;

    InGameState currentInGameState() const override { return state_; }
    GameResult currentGameResult() const override { return result_; }
    const std::shared_ptr<LvlModel>& currentLvl() const override { return lvl_; }
    const List<InGameResource>& currentInGameResources() const override { return resources_; }
    const List<WinCondition>& currentWinConditions() const override { return goals_; }
    List<InGameResource> currentEndedInGameResources() const override;
    List<WinCondition> currentUnexecutedWinConditions() const override;
    int currentStep() const override { return currentStep_; }
    int preloseCount() const override { return preloseCount_; }
    bool forcedInGameResult() const override { return isForced_; }
    float progress() const override;
    bool areGoalsDecided() const override;
    UserIntervention lastUserInterventionType() const override { return lastIntervention_; }
    bool isLastUserInterventionContainsCombo() const override { return wasCombo_; }
    int winStepCount() const override { return winStepCount_; }
    void setWinStepCount(int count) override;
    int calcPreWinSteps() const override;
    int levelStartID();

    const Ref<InGameGrid>& grid() const override { return grid_; }
    const Ref<CollapseSolver>& collapseSolver() const override { return collapse_; }
    const Ref<DamagingManager>& damagingManager() const override { return damaging_; }

    void confirmActivityFor(double seconds) override;
    double lastActivityTime() const { return lastActivityTime_; } // may lie ahead, while something goes on
    bool isSomethingHappening() const override;
    void waitForNothingToHappen(Action<> action) override;
    bool canSomethingHappen() const override { return collapse_->canSomethingHappen(); }
    bool isUserInterventionAwaiting() const override;
    [[nodiscard]] Lock lockInput() override { return input_.lock(); }
    Lockable& inputLock() { return input_; }
    [[nodiscard]] Lock lockClock() { return clock_.lock(); } // no seconds are lost
    const Ref<IdleTime>& idleTime() const { return idle_; }
    void finishStep(UserIntervention what, bool isCombo = false); // a move or a boost has been carried out
    bool areGoalsReached() const;                                 // those that are required
    void updateGameResult();

    // What decides a level at once.
    void win() { setResult(GameResult::preWin); }
    void winToWin() { setResult(GameResult::win); } // skips the show of a won level
    void goToLose();                                // there is no offer to go on
    bool isUnconditionalLose() const { return unconditionalLose_; }

    void onCreate() override;
    void onFrame() override;
    static void describe(Describe<BaseInGameCycleController>&);

protected:
    virtual void showHint() {}
    virtual void hideHint() {}
    virtual void onBoardAtRest() {} // each time that the player may move
    // At rest after the goals were reached. True when the show goes on.
    virtual bool startPreWin() { return false; }

private:
    void createBoard();
    void initInGameResources();
    void initWinConditions();
    void setState(InGameState state);
    void setResult(GameResult result);
    bool isQuiet() const;
    bool isAtRest() const;
    bool isAnyResourceEnded() const;
    void lockWhenDecided();
    void countTime();
    SessionEvent eventFacts() const;

    InGameState state_ = InGameState::notInited;
    GameResult result_ = GameResult::unknown;
    std::shared_ptr<LvlModel> lvl_;
    std::vector<std::shared_ptr<InGameResource>> resources_;
    std::vector<std::shared_ptr<WinCondition>> goals_;
    Ref<InGameGrid> grid_;
    Ref<CollapseSolver> collapse_;
    Ref<DamagingManager> damaging_;
    Ref<IdleTime> idle_;
    Lockable input_, clock_;
    std::deque<Action<>> waiting_; // for nothing to happen
    Lock falls_, hands_;           // held while the session is paused
    Lock decided_;                 // from the last move, or the last goal, the player only watches
    int pauses_ = 0, currentStep_ = 0, moves_ = 0, preloseCount_ = 0, startId_ = 0;
    int framesSinceLastActivity_ = 0, winStepCount_ = 0;
    double lastActivityTime_ = 0, timeSpent_ = 0;
    UserIntervention lastIntervention_ = UserIntervention::gridModification;
    bool isFirstResume_ = true, isForced_ = false, wasAtRest_ = false, wasCombo_ = false;
    bool unconditionalLose_ = false;
};

}
