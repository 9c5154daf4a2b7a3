// They add to the events of the game what the player has and where the player is, before anybody hears of them.
#pragma once

#include "core/eventbus/IGameEventProcessor.h"

namespace game {

// To what decides: levels, boosts, popups.
class EventAnalyticsDataAdder : public IGameEventProcessor {
public:
    Steplet processEvent(const std::string& eventId, std::shared_ptr<GameEventsArgs> eventArgs) override;

private:
    static void addResources(GameEventsArgs& args);
    static void addLevel(GameEventsArgs& args);
};

// To every event: how far the player is.
class EventAnalyticsLevelAdder : public IGameEventProcessor {
public:
    Steplet processEvent(const std::string& eventId, std::shared_ptr<GameEventsArgs> eventArgs) override;
};

// To each popup that opens over the goals of a level: which level that is.
class EventAnalyticsTargetPopupAdder : public IGameEventProcessor {
public:
    Steplet processEvent(const std::string& eventId, std::shared_ptr<GameEventsArgs> eventArgs) override;
};

}
