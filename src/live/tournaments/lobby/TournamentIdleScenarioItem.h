// All that a tournament shows in the lobby by itself, one thing at a time: board and prize, the league, what people say, the
// next one's introduction.
#pragma once

#include "live/tournaments/core/BaseTournamentController.h"
#include "lobby/scenarios/AbstractScenarioItem.h"

namespace game {

class TournamentIdleScenarioItem : public AbstractScenarioItem {
public:
    std::string eventId;

    // Prize, chest and league were earned, and aren't held back.
    bool isPopupScenario() const override;
    LobbyTurn turn() const override;
    bool checkCondition() override;
    void execute() override;
    static void describe(Describe<TournamentIdleScenarioItem>&);

private:
    using States = BaseTournamentController::States;
    enum class Due { Nothing, Board, Qualified, League, OldLeague, FinishTalk, StartTalk, Introduction };

    Ref<BaseTournamentController> controller() const;
    Due due() const;
    void talk();
    void finish();

    bool isOpenPopupExecuted_ = false;
};

}
