// Loads the board, counts steps and goals, and decides the result.
//
//   session->loadLvl(level);  session->startGame();  session->resume();
//
// Results come only when the board is at rest: reaching the last goal with the last move wins.
#pragma once

#include "level/blocks/base/DamagingManager.h"
#include "level/collapse/CollapseSolver.h"
#include "level/goals/WinCondition.h"
#include "level/session/AbstractInGameCycleController.h"
#include "level/session/InGameResource.h"
#include "models/catalogue/LvlModel.h"

namespace game {

class BaseInGameCycleController : public AbstractInGameCycleController {
public:
    static constexpr int INACTIVITY_FRAMES = 3;

    float _hintDelay = 5; // seconds without a move until the player sees one

    void loadLvl(std::shared_ptr<LvlModel> lvl) override; // its board must be there
    void startGame() override;
    void resume() override;
    void pause() override;
    void finishGame() override;

    InGameState CurrentInGameState() const override { return state_; }
    GameResult CurrentGameResult() const override { return result_; }
    const std::shared_ptr<LvlModel>& CurrentLvl() const override { return lvl_; }
    const List<InGameResource>& CurrentInGameResources() const override { return resources_; }
    const List<WinCondition>& CurrentWinConditions() const override { return goals_; }
    int CurrentStep() const override { return currentStep_; }
    int PreloseCount() const override { return preloseCount_; }
    bool ForcedInGameResult() const override { return isForced_; }
    float Progress() const override;
    int LevelStartID();

    const Ref<InGameGrid>& Grid() const override { return grid_; }
    const Ref<CollapseSolver>& CollapseSolver_() const override { return collapse_; }
    const Ref<DamagingManager>& DamagingManager_() const override { return damaging_; }

    void ConfirmActivityFor(double seconds) override;
    bool IsSomethingHappening() const override;
    void WaitForNothingToHappen(Action<> action) override;
    bool CanSomethingHappen() const override { return collapse_->CanSomethingHappen(); }
    bool IsUserInterventionAwating() const override;
    [[nodiscard]] Lock LockInput() override { return input_.lock(); }
    Lockable& InputLock() { return input_; }
    void updateGameResult();
    void WinToWin() { setResult(GameResult::win); } // skips the show of a won level

    void onCreate() override;
    void onFrame() override;
    static void describe(Describe<BaseInGameCycleController>&);

protected:
    void finishStep(UserIntervention what);
    virtual void ShowHint() {}
    virtual void HideHint() {}
    virtual void onBoardAtRest() {} // each time that the player may move
    // At rest after the goals were reached. True when the show goes on.
    virtual bool StartPreWin() { return false; }

private:
    void setState(InGameState state);
    void setResult(GameResult result);
    bool isAtRest() const;
    bool isAnyResourceEnded() const;
    void countTime();
    void notify(const char* event, bool withLevel, int count = -1);

    InGameState state_ = InGameState::notInited;
    GameResult result_ = GameResult::unknown;
    std::shared_ptr<LvlModel> lvl_;
    std::vector<std::shared_ptr<InGameResource>> resources_;
    std::vector<std::shared_ptr<WinCondition>> goals_;
    Ref<InGameGrid> grid_;
    Ref<CollapseSolver> collapse_;
    Ref<DamagingManager> damaging_;
    Lockable input_;
    std::vector<Action<>> waiting_; // for nothing to happen
    Lock falls_;                    // held while the session is paused
    int pauses_ = 0, currentStep_ = 0, moves_ = 0, preloseCount_ = 0, startId_ = 0;
    int framesSinceLastActivity_ = 0;
    double lastActivityTime_ = 0, idleTime_ = 0, timeSpent_ = 0;
    bool isFirstResume_ = true, isForced_ = false, isHintShown_ = false, wasAtRest_ = false;
};

}
