// What the player has of a resource: the amount, its capacity, a time during which it is unlimited, and how it grows
// back. All times are Unix times in seconds.
//
//   manager->applyUDModifications(life->resourceUserData()->createModificationByValue(-1));
//
// The amount grows by `restoreDeltaValue` every `restorePeriod` seconds up to `incrementalMaxValue`. That clock
// starts when the amount falls below it, so a change comes with a second one that sets `lastRestoreStartTime`. While
// the resource is unlimited, nothing is taken from it. That lasts as long as was granted, however the clock is set.
//
// What is stored is the plain sum of what was earned and spent on all devices of the player, so they come to the same one in
// whatever order they learn of it. Two devices may spend the same gold, or fill up the same lives: the player has what lies
// within the bounds. The rest is made up for by two more sums, what was forgiven and what was dropped, of which the highest
// counts: however many devices do it, it is done once.
#pragma once

#include "data/entities/GEUserData.h"
#include "data/resources/ResourceModel.h"

namespace game {

class ResourceUserData : public GEUserData {
public:
    static constexpr const char *valueFieldName = "count", *maxValueFieldName = "max",
                                *infiniteUntilFieldName = "infinite_until",
                                *infiniteSeenFieldName = "infinite_seen",
                                *infiniteUptimeFieldName = "infinite_uptime",
                                *lastChangeValueTimeFieldName = "modified_at",
                                *restorePeriodFieldName = "increment_seconds",
                                *restoreDeltaValueFieldName = "increment",
                                *incrementalMaxValueFieldName = "incremental_max",
                                *lastRestoreStartTimeFieldName = "last_restore_start_time",
                                *forgivenFieldName = "forgiven", *droppedFieldName = "dropped";

    explicit ResourceUserData(GEModel& model);

    std::shared_ptr<ResourceModel> resource() const {
        return std::static_pointer_cast<ResourceModel>(model());
    }

    int value() const { return int(withinBounds(sum())); }
    int waitingChange = 0;                                  // promised, but only applied later
    int balance() const { return value() + waitingChange; } // what counters show, and what can still be spent
    int minValue() const { return 0; }
    int maxValue() const { return int(maxValueField.value()); }
    int64_t infiniteUntil() const { return infiniteUntilField.value(); }
    int64_t lastChangeValueTime() const { return lastChangeValueTimeField.value(); }
    int restorePeriod() const { return int(restorePeriodField.value()); }
    int restoreDeltaValue() const { return int(restoreDeltaValueField.value()); }
    int incrementalMaxValue() const { return int(incrementalMaxValueField.value()); }
    int64_t lastRestoreStartTime() const { return lastRestoreStartTimeValueField.value(); }

    bool isInfinited() const;
    int infiniteExpireTime() const; // seconds left; negative once it is over
    bool isRegenerationRequired() const;
    int timeToRestore() const; // seconds to the next growth; 0 when full, and when it is due

    // Each with the value before and the one now, in the order of the changes, but in the next frame.
    Event<int64_t, int64_t> valueChangedEvent, maxValueChangedEvent, infiniteUntilChangedEvent,
        lastChangeValueTimeChangedEvent, restorePeriodChangedEvent, incrementalMaxValueChangedEvent,
        lastRestoreStartTimeChangedEvent;

    // Modifications for the rest of the game. The clamped one fills up to incrementalMaxValue at most, and may be
    // an empty list.
    UDModifications createModificationByValue(int delta, bool clampByIncrementalMax = false) const;
    UDModifications createModificationInfiniteFor(int seconds) const; // after a running unlimited time
    UDModifications createDepletingModification() const;
    UDModifications createModificationsOnSkillUsing() const;
    UDModifications createModificationsOnFirstHintBoost() const;
    UDModifications createModificationOnRestore(int delta, int64_t timestamp) const;
    // What the clock's times ask for, after it was set back and after each start of the device. Mostly nothing.
    UDModifications checkForTimeTravel() const;
    // Makes up for what the devices did beyond the bounds. Mostly nothing.
    UDModifications createModificationsIntoBounds() const;
    // These append, and answer by how much the amount will change; the clamped one keeps it within its bounds.
    int addModificationByDelta(int delta, UDModifications& list) const;
    int addModificationByDeltaClamped(int delta, UDModifications& list) const;

    // On while modifications are applied: only then are values kept within their bounds.
    void setAutoClamp(bool on);

    void addCollateralModifications(const UDModification& modification, UDModifications& list) const override;
    std::shared_ptr<UDModification> preprocessModification(std::shared_ptr<UDModification> modification,
                                                           bool serverSync) const override;
    void setIntValue(const std::string& fieldName, UDChange change, int64_t applyTime = -1,
                     bool serverSync = false, bool force = false) override;
    bool checkValueOnOutOfRange(const std::string& fieldName, UDChange change) const override;

    static void describe(Describe<ResourceUserData>&);

private:
    struct News {
        Event<int64_t, int64_t>* event;
        int64_t before, now;
    };

    int64_t infiniteClock() const;
    bool isInfiniteClockKnown() const;
    void setInfiniteUntil(UDChange change, int64_t applyTime, bool serverSync, bool force);
    void setAmount(UDChange change, int64_t applyTime, bool serverSync, bool force);
    int64_t sum() const { return valueField.value() + forgivenField.value() - droppedField.value(); }
    int64_t withinBounds(int64_t amount) const {
        return std::max<int64_t>(minValue(), std::min<int64_t>(amount, maxValue()));
    }
    UDModification::Pointer change(const char* fieldName, UDChange change) const;
    void appendRestoreStart(UDModifications& list) const;
    void announce(GEUDFieldNumeric& field, Event<int64_t, int64_t>& event);
    void announceAmount();
    void tellLater(Event<int64_t, int64_t>& event, int64_t before, int64_t now);
    void tellNews();

    GEUDFieldNumeric valueField, maxValueField, infiniteUntilField, infiniteSeenField, infiniteUptimeField,
        lastChangeValueTimeField, restorePeriodField, restoreDeltaValueField, incrementalMaxValueField,
        lastRestoreStartTimeValueField, forgivenField, droppedField;
    bool isClamped_ = false; // see setAutoClamp()
    std::vector<News> news_; // for the next frame
};

}
