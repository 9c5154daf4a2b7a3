// Owns the triggers of quests and conversations, and shows them the game's events as long as the player is on the island.
//
// Quests begin at once. Conversations can be held back: they see the events once nobody holds the lock any more.
#pragma once

#include "core/eventbus/GameEventManager.h"
#include "core/ports/IStartService.h"
#include "dialogue/database/NotScriptletTrigger.h"
#include "engine/base/Lock.h"

namespace game {

class DialogueEventManagerListener : public Scriptlet, public IGameEventObserver, public IStartService {
public:
    void addNewTrigger(std::shared_ptr<NotScriptletTrigger> trigger);
    [[nodiscard]] Lock lockProcessing() { return processing_.lock(); }
    void rearmTriggers(); // a new visit: what fired before may fire again

    void onNext(const std::string& eventId, const std::shared_ptr<GameEventsArgs>& args) override;

    void make() override;
    static void describe(Describe<DialogueEventManagerListener>&);

private:
    enum class Kind { All, Quests, Conversations };
    void show(const std::string& id, const GameEventsArgs& event, Kind kind) const;
    void showAwaiting();

    std::vector<std::shared_ptr<NotScriptletTrigger>> triggers_;
    std::vector<std::pair<std::string, std::shared_ptr<GameEventsArgs>>> eventsAwaiting_;
    Lockable processing_;
};

}
