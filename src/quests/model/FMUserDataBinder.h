// Also mends the player's quests when the story or its focus group is another one than last time, and tells the game server
// what the player is called in the story.
#pragma once

#include "dialogue/database/UserDataBinder.h"
#include "quests/model/StoryMigrations.h"

namespace game {

class QuestModel;

class FMUserDataBinder : public UserDataBinder {
public:
    static constexpr const char* nameVariable = "Name";              // of the story's scripts
    static constexpr const char *startingQuestKey = "startingQuest", // a parameter of the game
        *startingQuestApplied = "StartingQuestApplied";              // a persistent pref
    // For tools: counts more than that parameter, for who plays at the next start and nobody else.
    static inline std::string firstQuest;
    static constexpr const char* afterTheLast = "none"; // as that quest: all are done

    void make() override;
    void onNewProgress() override;
    void onDestroy() override;
    static void describe(Describe<FMUserDataBinder>&);

protected:
    void setQuestStates() override;

private:
    using Quests = std::vector<std::shared_ptr<QuestModel>>;

    void setQuestState(const QuestModel& quest, QuestState state);
    void migrate();
    void abandonQuests(Quests abandoned); // and all that led to them
    void restartQuests(const Quests& quests);
    void tryApplyStartingQuest();
    void updateNameAndAvatarOnServer();
    void onVariable(const std::string& name, const Value&);
    void onLocalize();

    bool isSending_ = false;
    std::set<int> unknownCodes_; // of quests, that were logged
};

}
