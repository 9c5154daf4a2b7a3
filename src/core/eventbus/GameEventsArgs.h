// What comes with a game event: named values, in the order in which they were set. All processors and observers of
// the event share one record, so processors can add to it what the observers read.
#pragma once

#include "core/eventbus/IGameEventObserver.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Value.h"

namespace engine {
class Type;
}

namespace game {

class GameEventsArgs {
public:
    using Args = OrderedMap<std::string, Value>;

    // The sender can ask not to be told of its own event.
    explicit GameEventsArgs(const IGameEventObserver* imSender = nullptr, Args args = {});
    GameEventsArgs(const GameEventsArgs& original);
    virtual ~GameEventsArgs() = default;

    // From and to the fields of a described event, as GameEvents.h says. One that is missing or no such value is an error.
    static std::shared_ptr<GameEventsArgs> of(const Type& type, const void* event);
    void read(const std::string& eventId, const Type& type, void* event) const;

    void setArg(const std::string& key, Value value) { args_[key] = std::move(value); }
    const Value& getArg(const std::string& key) const; // nothing when there is none
    const Args& args() const { return args_; }
    const IGameEventObserver* sernder() const { return sender_; } // only to compare

    // Whether all observers were told. A record can be raised again after reuse().
    bool sended() const { return isSent_; }
    void markAsSended() { isSent_ = true; }
    void reuse() { isSent_ = false; }

private:
    const IGameEventObserver* sender_;
    Args args_;
    bool isSent_ = false;
};

}
