/*
 * Splits raising an event in two: send only stores name and arguments, and the first keepWaiting
 * notifies the observers. Later calls just ask the arguments whether all is sent.
 */
#include "core/spare/GameEventSender.h"

namespace game {

GameEventSender::GameEventSender(Service<IGameEventObservable> eventManager)
    : eventManager_(std::move(eventManager)) {}
GameEventSender::GameEventSender(Service<IGameEventObservable> eventManager, std::string name,
                                 std::shared_ptr<GameEventsArgs> args)
    : GameEventSender(std::move(eventManager)) {
    send(std::move(name), std::move(args));
}

GameEventSender& GameEventSender::send(std::string name, std::shared_ptr<GameEventsArgs> args) {
    args->reuse();
    name_ = std::move(name);
    args_ = std::move(args);
    return *this;
}

bool GameEventSender::keepWaiting() {
    // The flag is set before notify, so a call from within an observer doesn't raise the event
    // twice.
    if (!std::exchange(isStarted_, true)) eventManager_->notify(name_, args_);
    return !args_->sended();
}

}
