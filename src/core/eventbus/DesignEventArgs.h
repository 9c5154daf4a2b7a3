// The arguments of an event that says what the player does in a place of the game.
#pragma once

#include "core/eventbus/GameEventManager.h"
#include "core/registry/ComponentProvider.h"

namespace game {

class DesignEventArgs : public GameEventsArgs {
public:
    DesignEventArgs(Value category, Value subCategory, Value result,
                    const IGameEventObserver* imSender = nullptr)
        : GameEventsArgs(imSender) {
        setArg("Type", "DesignEvent");
        setArg("Category", std::move(category));
        setArg("SubCategory", std::move(subCategory));
        setArg("Result", std::move(result));
    }
    // Four or five free ones: "arg1", "arg2", …
    explicit DesignEventArgs(std::vector<Value> free, const IGameEventObserver* imSender = nullptr)
        : GameEventsArgs(imSender) {
        setArg("Type", "DesignEvent");
        for (size_t i = 0; i < free.size(); ++i) setArg("arg" + std::to_string(i + 1), std::move(free[i]));
    }
};

// With the arguments of a DesignEventArgs. Without a bus nobody is told.
template<class... Args> void sendDesignEvent(const std::string& eventName, Args&&... args) {
    if (auto events = D::i<GameEventManager>())
        events->notify(eventName, std::make_shared<DesignEventArgs>(std::forward<Args>(args)...));
}

}
