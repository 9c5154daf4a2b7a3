// Keeps the tables of the story's scripts in step with the player's progress: its variables are stored in the persistent
// pref "SAVED_GAME", once at the end of a frame in which one has changed, and its quests are in the state that their user
// data says.
//
// As long as the prefs are locked nothing is stored. Whoever locks them asks for it, or takes all back.
#pragma once

#include "core/game.h"
#include "core/ports/IStartService.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class PersistentPrefsManager;
class QuestModelUserData;

class UserDataBinder : public Scriptlet, public IStartService {
public:
    static constexpr const char* savedGamePrefsKey = "SAVED_GAME";
    static constexpr const char* lastLevelVariable = "level"; // "won" or "lost"

    void saveGameData();
    void processCurrentUserData(); // forgets what wasn't stored
    bool isInited() const { return isProcessed_; }

    void make() override;
    void onDataLoaded() override { processCurrentUserData(); }
    void onLateFrame() override;
    void onDestroy() override;
    static void describe(Describe<UserDataBinder>&);

protected:
    virtual void setQuestStates(); // for scripts, as the player's data has them

private:
    void onVariableChanged() { isChanged_ = true; }
    void onDayMerged();
    void onSceneLoaded();
    void onQuestStateChanged(const QuestModelUserData& quest);

    bool isChanged_ = false, isProcessed_ = false;
};

}
