// Keeps events on the device until the collector has them. Events are stored on the main thread, the rest comes from any.
#pragma once

#include "engine/base/Event.h"
#include "telemetry/collector/StoredEvent.h"

namespace game {

class BaseEventStorage {
public:
    virtual ~BaseEventStorage() = default;
    virtual int storedEventsCount() const = 0;
    virtual void storeEvent(const TrackedEvent& event, bool forceSendAfterStorage) = 0;
    // The oldest ones behind this id.
    virtual std::vector<StoredEvent> getEvents(int amount, int after = -1) = 0;
    virtual void deleteEvents(const std::vector<int>& ids) = 0;

    Event<bool> eventCountChanged; // one more; whether it shall be sent at once
};

}
