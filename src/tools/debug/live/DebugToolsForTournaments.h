// The state of a tournament, and what the player has there.
#pragma once

#include "engine/ui/DropDown.h"
#include "engine/ui/InputField.h"
#include "tools/debug/BaseDebugTool.h"

namespace game {

class DebugToolsForTournaments : public BaseDebugTool {
public:
    Ref<DropDown> tournamentsList, statesList, leaguesList;
    Ref<InputField> scoreInputField;

    void onSetStateButtonClick() { activateTool(); }
    void toolAction() override;
    void changeMyScoreInTournament();
    void changeSubtargetsScore();
    void setLeague();

    void onEnable() override;
    static void describe(Describe<DebugToolsForTournaments>&);

private:
    bool act(const std::string& what); // false: no tournament is chosen
    int score() const;
};

// Sets the league in which the player's next tournament is.
class DebugTournamentSetLeague : public BaseDebugTool {
public:
    Ref<DropDown> inputList; // of the leagues

    void onButtonClick() { activateTool(); }
    void toolAction() override;
    static void describe(Describe<DebugTournamentSetLeague>&);
};

}
