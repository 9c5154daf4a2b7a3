// Game events with typed fields:
//
//   notify(LevelWon{…});
//   subscribe<LevelWon>({this, &Board::onWon});
//
// Each is a described struct in the Events.h of the top folder that raises it, or of a lower one that listens to it. Its
// eventName is what quests, conditions and statistics know it by; its fields are the arguments. An empty optional isn't
// sent, a list is sent as "reason", "reason1", "reason2".
#pragma once

#include "core/eventbus/GameEventManager.h"
#include "core/registry/ComponentProvider.h"

namespace game {

// Without a bus nobody is told.
template<GameEvent E> void notify(const E& event) {
    if (auto events = D::i<GameEventManager>()) events->notify(event);
}
template<GameEvent E> void subscribe(Action<E> handler) {
    if (auto events = D::i<GameEventManager>()) events->subscribe<E>(std::move(handler));
}

}
