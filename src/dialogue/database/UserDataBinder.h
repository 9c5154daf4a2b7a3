// Keeps the tables of the story's scripts in step with the player's progress: its variables are stored, once at the end of a
// frame in which one has changed, and its quests are in the state that their user data says.
//
// Each variable has a persistent pref of its own, "SAVED_GAME:Name": so what the player answers on two devices comes together,
// whichever was the last to store its story. All of them also stand in "SAVED_GAME", for older games.
//
// What a conversation changes is stored at its end. If it is broken off, the variables are as they were before.
#pragma once

#include "core/game.h"
#include "core/ports/IStartService.h"
#include "data/entities/UDModification.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class QuestModelUserData;

class UserDataBinder : public Scriptlet, public IStartService {
public:
    static constexpr const char *savedGamePrefsKey = "SAVED_GAME", *variablePrefix = "SAVED_GAME:";

    void processCurrentUserData(); // forgets what wasn't stored
    // At once, or at the end of a conversation, whose scripts shall not see it yet.
    void requestLuaVariableChange(const std::string& name, const Value& value);
    bool isInited() const { return isProcessed_; }

    void make() override;
    void onDataLoaded() override;
    void onLateFrame() override;
    static void describe(Describe<UserDataBinder>&);

protected:
    virtual void setQuestStates(); // for scripts, as the player's data has them

private:
    using Variables = std::map<std::string, std::string>; // what sets each of them, by its name

    static Variables storedVariables();
    Variables changedVariables() const;
    static void takeOverOlderStory();
    void readVariables(const std::string& more);
    void onChangesReceived(const UDModifications& changes);
    void followOtherDevices();
    void saveGameData();
    void onConversationOver();
    void onConversationCancelled();
    void onVariableChanged() { isChanged_ = true; }
    void onDayMerged();
    void onSceneLoaded();
    void onQuestStateChanged(const QuestModelUserData& quest);

    bool isChanged_ = false, isProcessed_ = false;
    bool isOutdated_ = false;                          // another device has changed some
    Variables known_;                                  // as they are stored
    std::vector<std::pair<std::string, Value>> later_; // each once, in the order of their last request
};

}
