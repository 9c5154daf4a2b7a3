// An event whose runs are told to quests and statistics.
#pragma once

#include "data/products/ProductModel.h"
#include "live/Events.h"
#include "live/events/framework/BaseSinglePlayerEvent.h"

namespace game {

// What is won at a mark of an event's way.
struct RewardSettings {
    int levelProgress = 0;
    std::string productName;

    std::shared_ptr<ProductModel> product() const; // null: the catalogue has none

    static void describe(Describe<RewardSettings>&);
};

class SimpleSinglePlayerEvent : public BaseSinglePlayerEvent {
public:
    bool deactivate() override;
    static void describe(Describe<SimpleSinglePlayerEvent>&);

protected:
    bool startNewEvent() override;
    // Kinds may add what they know.
    virtual void analyticsStartNewEvent(SinglePlayerEventStarted&) const {}
    virtual void analyticsDeactivate(SinglePlayerEventStopped&) const {}
};

}
