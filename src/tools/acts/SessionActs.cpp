// Changes the level that is played.
#include "core/acts/Act.h"
#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Describe.h"
#include "engine/base/Error.h"
#include "level/board/BlockFactoryController.h"
#include "level/generation/BlockSetter.h"
#include "level/session/FMInGameCycleController.h"
#include "models/ingame/InGameModel.h"
#include "tools/debug/Obstacles.h"
#include "tools/editor/LevelDraft.h"

namespace game {

namespace {

// What the acts on a running level share: the test that one is played, the level's controller and
// the way from a point to a cell. session() is used without a check, so obstacle() must have let
// the act through first.
class SessionAct : public Act {
public:
    std::string obstacle() const override {
        auto level = S::di<FMInGameCycleController>();
        // Compared by the order of InGameState: resumed and whatever comes after it count as
        // played.
        return level && level->currentInGameState() >= InGameState::resumed ? "" : "no level is played";
    }

protected:
    using Act::Act;
    static Ref<FMInGameCycleController> session() { return S::di<FMInGameCycleController>(); }
    // Throws rather than returning null, so callers may use the cell at once. The fractions of the
    // point are cut off.
    static Ref<CellPosition> at(Vec2 place) {
        auto position = session()->grid()->globalGetCellPositionForced(int(place.x), int(place.y));
        // The message counts from 1, while the point counts from 0: 0,4 is named as 1,5.
        if (!position) throw Error(Text::format("the board has no {0},{1}", place.x + 1, place.y + 1));
        return position;
    }
    // Whether the level is won or lost is seen when the board comes to rest: it does so once more.
    static void reviewResult() { session()->confirmActivityFor(0); }
};

class EndAct : public SessionAct {
public:
    EndAct() : SessionAct("end", "ends the level: won, also past its show, or lost") {
        takes("result", result_, [] { return std::vector<std::string>{"won", "lost"}; });
    }
    // What it does depends on the result so far. "won" calls win() at first, and winToWin() if the
    // level is at preWin; at win nothing is left to do. "lost" does nothing if the level is at
    // preLoss already.
    void begin() override {
        auto level = session();
        GameResult now = level->currentGameResult();
        if (result_ == "lost") {
            if (now != GameResult::preLoss) level->goToLose();
        } else if (now == GameResult::preWin) {
            level->winToWin();
        } else if (now != GameResult::win) {
            level->win();
        }
    }
    static void describe(Describe<EndAct>&);

private:
    std::string result_;
};

class BudgetsAct : public SessionAct {
public:
    BudgetsAct() : BudgetsAct("budgets", "so many more moves, seconds and steps of fuses, or fewer") {}
    void begin() override {
        // Goes through every resource of the level and leaves the choice to changes(), so a
        // narrower act only has to override that.
        for (auto& budget : session()->currentInGameResources())
            if (changes(*budget)) budget->modifyAmount(amount_);
        // Fewer moves or seconds may decide the level, so the result is looked at after the
        // changes.
        reviewResult();
    }
    static void describe(Describe<BudgetsAct>&);

protected:
    BudgetsAct(const std::string& name, const std::string& help) : SessionAct(name, help) {
        takes("amount", amount_);
    }
    // Everything counts here; MovesAct lets only the moves through.
    virtual bool changes(const InGameResource&) const { return true; }

private:
    int amount_ = 0;
};

class MovesAct : public BudgetsAct {
public:
    MovesAct() : BudgetsAct("moves", "so many more of them, or fewer") {}
    static void describe(Describe<MovesAct>&);

protected:
    bool changes(const InGameResource& budget) const override { return budget.isMoves(); }
};

// A goal goes by its first target view. Those without one have no name and are left out, and
// without a level the list is empty.
std::vector<std::string> goalNames() {
    std::vector<std::string> names;
    if (auto level = S::di<FMInGameCycleController>())
        for (auto& goal : level->currentUnexecutedWinConditions())
            if (!goal->targetViews().empty()) names.push_back(goal->targetViews()[0]);
    return names;
}

class GoalAct : public SessionAct {
public:
    GoalAct() : SessionAct("goal", "asks for so many more of it, such as redBlock, or for fewer") {
        takes("goal", goal_, goalNames);
        takes("amount", amount_);
    }
    void begin() override {
        // Matches by the first view, just as goalNames() names them. Goals already reached aren't
        // among these, so asking for one ends in the error below.
        for (auto& goal : session()->currentUnexecutedWinConditions())
            if (!goal->targetViews().empty() && goal->targetViews()[0] == goal_) {
                // Keeps a goal from falling below 1. With 3 required, -5 becomes max(-5, -2) = -2
                // and leaves 1, while 4 stays 4 and makes 7.
                goal->increaseTargetAmount(std::max(amount_, 1 - goal->requiredValue()));
                return reviewResult();
            }
        throw Error("the level doesn't ask for " + goal_);
    }
    static void describe(Describe<GoalAct>&);

private:
    std::string goal_;
    int amount_ = 0;
};

std::vector<std::string> blockViews() {
    std::vector<std::string> views;
    // The level can be there before its grid, so both are tested.
    if (auto level = S::di<FMInGameCycleController>(); level && level->grid())
        for (auto& model : level->grid()->blockBank().getModelsList()) views.push_back(model->view);
    return views;
}

class PutAct : public SessionAct {
public:
    PutAct()
        : SessionAct(
              "put",
              "a block, such as bigBombBlockView, in place of what stands there; a chain or ice around it") {
        takes("block", block_, blockViews);
        takes("place", place_);
    }
    std::string obstacle() const override { return whyBoardIsBusy(); }
    void begin() override {
        auto place = at(place_);
        auto model = session()->grid()->blockBank().getModelByView(block_);
        // Thrown before the setter runs, so an unknown view leaves the old block in its place.
        if (!model) throw Error("Unable to find model for view: " + block_);
        // A cover goes around a block only if there is one. Ice on a cell with a block keeps that
        // block and is set on top; ice on a cell without one is placed like any other block.
        bool isAround = LevelDraft::isCover(*model) && place->block();
        BlockSetter{.removeOldBlocks = !isAround, .setOnTop = isAround, .silentDestroy = true}.setBlocks(
            {S::di<BlockFactoryController>()->createBlock(model)}, *place);
    }
    static void describe(Describe<PutAct>&);

private:
    std::string block_;
    Vec2 place_;
};

class ExchangeAct : public SessionAct {
public:
    ExchangeAct() : SessionAct("exchange", "two blocks, wherever they are; it counts as no move") {
        takes("first", first_);
        takes("second", second_);
    }
    std::string obstacle() const override { return whyBoardIsBusy(); }
    void begin() override {
        auto first = at(first_), second = at(second_);
        // Both cells are tested before the first block is marked, so an error leaves no mark
        // behind.
        if (!first->block() || !second->block()) throw Error(text() + ": there are no two blocks");
        for (auto& place : {first, second}) place->block()->setIsBeingInteractedWith(true);
        session()->grid()->shuffleBlocks(*first, *second, 0.2);
        // The blocks are reached through their cells again. Even if they have changed places by
        // now, the same two are unmarked.
        for (auto& place : {first, second}) place->block()->setIsBeingInteractedWith(false);
    }
    static void describe(Describe<ExchangeAct>&);

private:
    Vec2 first_, second_;
};

DESCRIBE(EndAct) { d.base<Act>().creates<Act>(); }
// SessionAct has no description of its own here, so the acts right below it name Act as their
// base.
DESCRIBE(BudgetsAct) { d.base<Act>().creates<Act>(); }
DESCRIBE(MovesAct) { d.base<BudgetsAct>().creates<Act>(); }
DESCRIBE(GoalAct) { d.base<Act>().creates<Act>(); }
DESCRIBE(PutAct) { d.base<Act>().creates<Act>(); }
DESCRIBE(ExchangeAct) { d.base<Act>().creates<Act>(); }

}

}
