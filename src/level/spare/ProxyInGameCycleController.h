// Stands for the session that plays a level, so that a scene can name one before it is known which kind of play the level
// needs. From loadLvl() to unloadLvl() it says and does what that session does, and passes on its events; otherwise it is a
// session that has not begun, and commands do nothing.
#pragma once

#include "level/board/AbstractInGameCycleController.h"

namespace game {

class ProxyInGameCycleController : public AbstractInGameCycleController {
public:
    // The swap game, which all levels are so far.
    Ref<AbstractInGameCycleController> shuffleInGameCycleController;

    void loadLvl(std::shared_ptr<LvlModel> lvl) override;
    void unloadLvl(); // lets go of the session, which ends with its node
    void startGame() override;
    void resume() override;
    void pause() override;
    void finishGame() override;

    InGameState currentInGameState() const override;
    GameResult currentGameResult() const override;
    const std::shared_ptr<LvlModel>& currentLvl() const override;
    const List<InGameResource>& currentInGameResources() const override;
    const List<WinCondition>& currentWinConditions() const override;
    List<InGameResource> currentEndedInGameResources() const override;
    List<WinCondition> currentUnexecutedWinConditions() const override;
    int currentStep() const override;
    int preloseCount() const override;
    bool forcedInGameResult() const override;
    float progress() const override;
    bool areGoalsDecided() const override;
    UserIntervention lastUserInterventionType() const override;
    bool isLastUserInterventionContainsCombo() const override;

    int winStepCount() const override;
    void setWinStepCount(int) override {} // the session's own affair, as the next two are
    int calcPreWinSteps() const override;
    void disablePreWin() override {}

    const Ref<InGameGrid>& grid() const override;
    const Ref<CollapseSolver>& collapseSolver() const override;
    const Ref<DamagingManager>& damagingManager() const override;
    const Ref<GridInputController>& gridInputController() const override;

    void confirmActivityFor(double seconds) override;
    bool isSomethingHappening() const override;
    bool canSomethingHappen() const override;
    void waitForNothingToHappen(Action<> action) override;
    bool isUserInterventionAwaiting() const override;
    [[nodiscard]] Lock lockInput() override;

    static void describe(Describe<ProxyInGameCycleController>&);

private:
    // What the session answers; without one, an empty value.
    template<class T> T ask(T (AbstractInGameCycleController::*question)() const) const;
    template<class... Args> void relay(Event<Args...> AbstractInGameCycleController::*event);

    Ref<AbstractInGameCycleController> currentInGameCycleController_; // or none
    std::vector<Lock> relays_;                                        // of its events
};

}
