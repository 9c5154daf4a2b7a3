// Begins the conversations of quests, and what else answers a deed of the player, one after the other and as soon as nothing
// else wants attention; the signs of the lobby stay away until then. What comes unasked waits longer, in the queue of the lobby
// (LobbyIdleScenario).
#pragma once

#include "core/game.h"
#include "dialogue/Events.h"
#include "engine/base/Action.h"
#include "engine/base/Lock.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class ConversationQueue : public Scriptlet {
public:
    // One that begins with a line follows the last one on the same screen, without a look at the island.
    void add(Action<> conversation, bool beginsWithLine = false) {
        waiting_.push_back({std::move(conversation), beginsWithLine});
    }
    void addFirst(Action<> answer) { waiting_.push_front({std::move(answer), false}); }
    bool isWaiting() const { return !waiting_.empty(); }

    void onCreate() override;
    void onFrame() override;
    void onDisable() override { signs_.release(); }
    static void describe(Describe<ConversationQueue>&);

private:
    struct Waiting {
        Action<> begin;
        bool beginsWithLine;
    };

    void onQuestStateChanged(const QuestStateChanged& event);
    void keepSignsAway();
    bool goesOn() const;

    std::deque<Waiting> waiting_;
    double quietSince_ = 0;
    double lookUntil_ = 0;            // at what has just been built, in real time
    std::optional<double> seenSince_; // the lobby, in real time
    Lock signs_;
};

}
