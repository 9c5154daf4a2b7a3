// Asks the player now and then how they like the game, when they have reason to: after the card of a day, or after a level
// won at the first try. Not before the first time that the game's parameters allow it, later
// after some days and some tasks of the island. Who gave four stars, or doesn't want to be asked, isn't.
#pragma once

#include "dialogue/Events.h"
#include "lobby/scenarios/AbstractScenarioItem.h"
#include "lobby/scenarios/RateRecord.h"

namespace game {

class RatePopupScenarioItem : public AbstractScenarioItem {
public:
    static constexpr const char* remoteCondition = "RemoteCondition"; // in the parameter: the lowest level

    std::string ratingPopupName = "RatingPopup";

    bool isRemovable() const override { return true; }
    bool isPopupScenario() const override { return true; }
    LobbyTurn turn() const override { return LobbyTurn::Question; }
    bool checkCondition() override;
    void execute() override;

    void onCreate() override;
    void onDestroy() override;
    static void describe(Describe<RatePopupScenarioItem>&);

private:
    void onQuestStateChanged(const QuestStateChanged& event);
    bool isHappyMoment() const;
    static JSONNode serverSettings();
    static int questsNeeded(int level);
    static void saveUserPrefs(const JSONNode& record);

    bool isDayOver_ = false; // since the lobby has opened
};

}
