// One attempt at a level, as the rest of the level sees it. Found through the scene's registry.
//
// It goes from loadLvl() through startGame() and the first resume() to finishGame(). Pauses are counted; a started session
// holds one. Whoever makes something happen on the board says for how long: results, hints and the next move wait until
// nothing happens.
#pragma once

#include "core/game.h"
#include "engine/base/Event.h"
#include "engine/base/Lock.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class BlockModelBank;
class CellModel;
class CollapseSolver;
class DamagingManager;
class GenerationRulesModel;
class GridInputController;
class InGameGrid;
class InGameResource;
class LvlModel;
class WinCondition;
template<class T> class ModelBank;

enum class InGameState { notInited, inited, loaded, started, resumed, paused, finished };
enum class GameResult { unknown, preWin, win, preLoss, loss };
enum class UserIntervention { gridModification, boostUsing }; // a move, or a boost

class AbstractInGameCycleController : public Scriptlet {
public:
    template<class T> using List = std::vector<std::shared_ptr<T>>;

    virtual void loadLvl(std::shared_ptr<LvlModel> lvl) = 0;
    virtual void startGame() = 0;
    virtual void resume() = 0;
    virtual void pause() = 0;
    virtual void finishGame() = 0; // a game without a result is lost

    virtual InGameState currentInGameState() const = 0;
    virtual GameResult currentGameResult() const = 0;
    virtual const std::shared_ptr<LvlModel>& currentLvl() const = 0; // null before loadLvl
    virtual const List<InGameResource>& currentInGameResources() const = 0;
    virtual const List<WinCondition>& currentWinConditions() const = 0;
    virtual List<InGameResource> currentEndedInGameResources() const = 0;
    // Also those that needn't be reached.
    virtual List<WinCondition> currentUnexecutedWinConditions() const = 0;
    virtual int currentStep() const = 0; // moves made; boosts don't count
    virtual int preloseCount() const = 0;
    virtual bool forcedInGameResult() const = 0; // the player left
    virtual float progress() const = 0;          // of the required goals, 0 to 1
    virtual bool areGoalsDecided() const = 0;    // they are reached once all has landed
    virtual UserIntervention lastUserInterventionType() const = 0;
    virtual bool isLastUserInterventionContainsCombo() const = 0; // two bonuses were swapped
    int currentScore() const { return 0; } // events of the game carry it, but no level counts points

    // The show at the end of a won level: so many of the moves left have yet to become bonuses.
    virtual int winStepCount() const = 0;
    virtual void setWinStepCount(int count) = 0;
    virtual int calcPreWinSteps() const = 0; // as many as there would be now
    virtual void disablePreWin() = 0;        // this level ends without the show

    virtual const Ref<InGameGrid>& grid() const = 0;
    virtual const Ref<CollapseSolver>& collapseSolver() const = 0;
    virtual const Ref<DamagingManager>& damagingManager() const = 0;
    virtual const Ref<GridInputController>& gridInputController() const = 0;
    const BlockModelBank& blockModelBank() const;
    const ModelBank<CellModel>& cellModelBank() const;
    const ModelBank<GenerationRulesModel>& blockGenerationRuleModelBank() const;

    virtual void confirmActivityFor(double seconds) = 0;
    virtual bool isSomethingHappening() const = 0; // or did a moment ago
    virtual bool canSomethingHappen() const = 0;   // blocks may still fall or match
    // One after the other, as each may set something off. An equal one that waits already counts.
    virtual void waitForNothingToHappen(Action<> action) = 0;
    Steplet turn();                                      // the same for a routine: co_yield session->turn();
    virtual bool isUserInterventionAwaiting() const = 0; // the player may move
    [[nodiscard]] virtual Lock lockInput() = 0;          // touches do nothing while somebody holds this

    Event<InGameState, InGameState> currentInGameStateChangeEventHandler; // old, new
    Event<GameResult, GameResult> currentGameResultChangeEventHandler;    // old, new
    Event<> startStep;                                                    // the player may move
    Event<UserIntervention> finishStepEvent;
    Event<> moveFinished; // the same after a move, not a boost, while the level is undecided
    Event<> winStepCountChangeEventHandler;
    Event<> actionSequenceStarted; // a move or a boost sets off what follows

    static void describe(Describe<AbstractInGameCycleController>&);
};

}
