// One attempt at a level: loads the board, counts steps and goals, and decides the result.
//
//   session->loadLvl(level);  session->startGame();  session->resume();
//
// A session starts with one pause open, so the first resume() lets the player play. Pauses are counted. Results come
// only when the board is at rest: reaching the last goal with the last move wins.
#pragma once

#include "level/collapse/CollapseSolver.h"
#include "level/goals/WinCondition.h"
#include "level/session/DamagingManager.h"
#include "level/session/InGameResource.h"
#include "models/catalogue/LvlModel.h"

namespace game {

enum class InGameState { notInited, inited, loaded, started, resumed, paused, finished };
enum class GameResult { unknown, preWin, win, preLoss, loss };
enum class UserIntervention { gridModification, boostUsing };

class BaseInGameCycleController : public Scriptlet {
public:
    static constexpr int INACTIVITY_FRAMES = 3;

    float _hintDelay = 5; // seconds without a move until the player sees one

    void loadLvl(std::shared_ptr<LvlModel> lvl); // its board must be there
    void startGame();
    void resume();
    void pause();
    void finishGame(); // a game without a result is lost

    InGameState CurrentInGameState() const { return state_; }
    GameResult CurrentGameResult() const { return result_; }
    const std::shared_ptr<LvlModel>& CurrentLvl() const { return lvl_; }
    const std::vector<std::shared_ptr<InGameResource>>& CurrentInGameResources() const { return resources_; }
    const std::vector<std::shared_ptr<WinCondition>>& CurrentWinConditions() const { return goals_; }
    int CurrentStep() const { return currentStep_; } // moves made; boosts don't count
    int PreloseCount() const { return preloseCount_; }
    bool ForcedInGameResult() const { return isForced_; } // the player left
    float Progress() const;                               // of the required goals, 0 to 1
    int LevelStartID();

    const Ref<InGameGrid>& Grid() const { return grid_; }
    const Ref<CollapseSolver>& Collapse() const { return collapse_; }
    const Ref<DamagingManager>& DamagingManager_() const { return damaging_; }

    // The board counts as busy until this time has passed and some frames after it.
    void ConfirmActivityFor(double seconds);
    bool IsSomethingHappening() const;
    virtual bool CanSomethingHappen() const { return collapse_->CanSomethingHappen(); }
    bool IsUserInterventionAwating() const;
    // Touches do nothing while somebody holds this.
    [[nodiscard]] Lock LockInput() { return input_.lock(); }
    Lockable& InputLock() { return input_; }
    void updateGameResult();

    Event<InGameState, InGameState> CurrentInGameStateChangeEventHandler; // old, new
    Event<GameResult, GameResult> CurrentGameResultChangeEventHandler;
    Event<> StartStep;
    Event<UserIntervention> FinishStepEvent;

    void onCreate() override;
    void onFrame() override;
    static void describe(Describe<BaseInGameCycleController>&);

protected:
    void finishStep(UserIntervention what);
    virtual void ShowHint() {}
    virtual void HideHint() {}
    virtual void onBoardAtRest() {} // each time that the player may move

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
    Lock falls_; // held while the session is paused
    int pauses_ = 0, currentStep_ = 0, moves_ = 0, preloseCount_ = 0, startId_ = 0;
    int framesSinceLastActivity_ = 0;
    double lastActivityTime_ = 0, idleTime_ = 0, timeSpent_ = 0;
    bool isFirstResume_ = true, isForced_ = false, isHintShown_ = false, wasAtRest_ = false;
};

}
