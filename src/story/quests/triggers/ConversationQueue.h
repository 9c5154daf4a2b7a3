// Begins the conversations of quests, and what else answers a deed of the player, one after the other and as soon as nothing
// else wants attention; the signs of the lobby stay away until then. What comes unasked waits longer, in the queue of the lobby
// (LobbyIdleScenario).
#pragma once

#include "core/game.h"
#include "engine/base/Action.h"
#include "engine/base/Lock.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class ConversationQueue : public Scriptlet {
public:
    void add(Action<> conversation); // what has changed by then is looked at first
    void addFirst(Action<> answer) { waiting_.push_front({std::move(answer)}); }
    bool isWaiting() const { return !waiting_.empty(); }

    void onCreate() override;
    void onFrame() override;
    static void describe(Describe<ConversationQueue>&);

private:
    struct Waiting {
        Action<> conversation;
        double from = 0; // in real time
    };
    static bool isLobbyBusy();
    void keepSignsAway();

    std::deque<Waiting> waiting_;
    double quietSince_ = 0;
    std::optional<double> seenSince_; // the lobby, in real time
    Lock signs_;
};

}
