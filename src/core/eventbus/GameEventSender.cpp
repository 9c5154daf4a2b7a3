/*
 * Raises an event on the first call of keepWaiting() and then reports whether its args are still
 * unmarked.
 */
#include "core/eventbus/GameEventSender.h"

namespace game {

GameEventSender::GameEventSender(Service<IGameEventObserverble> eventManager)
    : eventManager_(std::move(eventManager)) {}
GameEventSender::GameEventSender(Service<IGameEventObserverble> eventManager, std::string name,
                                 std::shared_ptr<GameEventsArgs> args)
    : GameEventSender(std::move(eventManager)) {
    Send(std::move(name), std::move(args));
}

GameEventSender& GameEventSender::Send(std::string name, std::shared_ptr<GameEventsArgs> args) {
    // args must not be null here. Its sent mark is cleared first, or a record from an earlier
    // event would end the wait at once.
    args->Reuse();
    name_ = std::move(name);
    args_ = std::move(args);
    return *this;
}

bool GameEventSender::keepWaiting() {
    if (!std::exchange(isStarted_, true)) eventManager_->Notify(name_, args_);
    return !args_->Sended();
}

}
