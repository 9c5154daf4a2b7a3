#include "core/eventbus/GameEventsArgs.h"

namespace game {

GameEventsArgs::GameEventsArgs(const IGameEventObserver* imSender, Args args)
    : sender_(imSender), args_(std::move(args)) {}
GameEventsArgs::GameEventsArgs(const GameEventsArgs& original)
    : GameEventsArgs(original.sender_, original.args_) {}

const Value& GameEventsArgs::getArg(const std::string& key) const {
    static const Value nothing;
    auto found = args_.find(key);
    return found == args_.end() ? nothing : found->second;
}

}
