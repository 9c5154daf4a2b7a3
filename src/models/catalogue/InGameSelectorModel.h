// One of the boards that a level can have, and which players get it.
#pragma once

#include "models/catalogue/LvlModel.h"
#include "models/ingame/LobbyData.h"

namespace game {

class InGameSelectorModel : public GEModel {
public:
    enum class ConditionType {
        levelCompleted, // "passed": players who have won the level
        levelFailed,    // "attempted_3_times": who have lost it so often
        anythingBought, // "payed_recently"
        focusGroup,     // "focusGroup_28"
        unknown,        // any other text: nobody
    };

    using GEModel::GEModel;

    const std::string& conditionStr() const { return conditionStr_; }
    void setConditionStr(std::string text);
    ConditionType condition() const { return condition_; }
    bool isForWinners() const { return condition_ == ConditionType::levelCompleted; }
    int conditionArgs() const { return conditionArgs_; } // the number in the text
    int getFocusGroupID() const { return condition_ == ConditionType::focusGroup ? conditionArgs_ : -1; }

    int priority = 0; // stored, but the first selector that fits is taken
    int levelId = 0;
    int updatedAtTS = 0; // Unix time
    std::weak_ptr<LvlModel> level;

    // The board, with the selector's id and name. Null until it was loaded.
    const std::shared_ptr<InGameModel>& inGame() const { return inGame_; }
    void setInGame(std::shared_ptr<InGameModel> inGame);

    // What the lobby shows of the board; read from its text when it is first asked for.
    const LobbyData& lobbyData() const;
    const std::string& lobbyDataString() const { return lobbyDataString_; }
    void setLobbyDataString(std::string text);

    static void describe(Describe<InGameSelectorModel>&);

private:
    std::string conditionStr_ = "focusGroup_1";
    ConditionType condition_ = ConditionType::focusGroup;
    int conditionArgs_ = 1;
    std::shared_ptr<InGameModel> inGame_;
    std::string lobbyDataString_;
    mutable LobbyData lobbyData_;
};

}
