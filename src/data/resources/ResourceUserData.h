// What the player has of a resource: the amount, its capacity, a time during which it is unlimited, and how it grows
// back. All times are Unix times in seconds.
//
//   manager->applayUDModifications(life->ResourceUserData()->CreateModificationByValue(-1));
//
// The amount grows by `RestoreDeltaValue` every `RestorePeriod` seconds up to `IncrementalMaxValue`. That clock
// starts when the amount falls below it, so a change comes with a second one that sets `LastRestoreStartTime`. While
// the resource is unlimited, nothing is taken from it.
#pragma once

#include "data/resources/ResourceModel.h"
#include "data/userdata/GEUserData.h"

namespace game {

class ResourceUserData : public GEUserData {
public:
    static constexpr const char *VALUE_FIELD_NAME = "count", *MAX_VALUE_FIELD_NAME = "max",
                                *INFINITE_UNTIL_FIELD_NAME = "infinite_until",
                                *LAST_CHANGE_VALUE_TIME_FIELD_NAME = "modified_at",
                                *RESTORE_PERIOD_FIELD_NAME = "increment_seconds",
                                *RESTORE_DELTA_VALUE_FIELD_NAME = "increment",
                                *INCREMENTAL_MAX_VALUE_FIELD_NAME = "incremental_max",
                                *LAST_RESTORE_START_TIME_FIELD_NAME = "last_restore_start_time";

    explicit ResourceUserData(GEModel& model);

    std::shared_ptr<ResourceModel> Resource() const {
        return std::static_pointer_cast<ResourceModel>(Model());
    }

    int Value() const { return ValueField.Value(); }
    int MinValue() const { return ValueField.MinValue(); }
    int MaxValue() const { return MaxValueField.Value(); }
    int InfiniteUntil() const { return InfiniteUntilField.Value(); }
    int LastChangeValueTime() const { return LastChangeValueTimeField.Value(); }
    int RestorePeriod() const { return RestorePeriodField.Value(); }
    int RestoreDeltaValue() const { return RestoreDeltaValueField.Value(); }
    int IncrementalMaxValue() const { return IncrementalMaxValueField.Value(); }
    int LastRestoreStartTime() const { return LastRestoreStartTimeValueField.Value(); }

    bool IsInfinited() const;
    int InfiniteExpireTime() const; // seconds left; negative once it is over
    bool IsRegenerationRequired() const;
    int TimeToRestore() const; // seconds to the next growth: 0 when full, not above 0 when it is due

    // Each with the value before and the one now, in the order of the changes, but in the next frame.
    Event<int, int> ValueChangedEvent, MaxValueChangedEvent, InfiniteUntilChangedEvent,
        LastChangeValueTimeChangedEvent, RestorePeriodChangedEvent, IncrementalMaxValueChangedEvent,
        LastRestoreStartTimeChangedEvent;

    // Modifications for the rest of the game. The clamped one fills up to IncrementalMaxValue at most, and may be
    // an empty list.
    UDModifications CreateModificationByValue(int delta, bool clampByIncrementalMax = false) const;
    UDModifications CreateModificationInfiniteFor(int seconds) const; // after a running unlimited time
    UDModifications CreateDepletingModification() const;
    UDModifications CreateeModificationsOnSkillUsing() const;
    UDModifications CreateModificationsOnFirstHintBoost() const;
    UDModifications CreateModificationOnRestore(int delta, int timestamp) const;
    // When the clock was set back: empty if it wasn't.
    UDModifications CheckForTimeTravel() const;
    // These append, and answer by how much the amount will change; the clamped one keeps it within its bounds.
    int AddModificationByDelta(int delta, UDModifications& list) const;
    int AddModificationByDeltaClamped(int delta, UDModifications& list) const;

    // On while modifications are applied: only then are values kept within their bounds.
    void SetAutoClamp(bool on);

    void AddCollaterialModifications(const UDModification& modification,
                                     UDModifications& list) const override;
    std::shared_ptr<UDModification> PreprocessModification(std::shared_ptr<UDModification> modification,
                                                           bool serverSync) const override;
    void SetIntValue(const std::string& fieldName, UDChange change, int applyTime = -1,
                     bool serverSync = false, bool force = false) override;
    bool CheckValueOnOutOfRange(const std::string& fieldName, UDChange change) const override;

    static void describe(Describe<ResourceUserData>&);

private:
    struct News {
        Event<int, int>* event;
        int before, now;
    };

    UDModification::Pointer change(const char* fieldName, UDChange change) const;
    void appendRestoreStart(UDModifications& list) const;
    void announce(GEUDFieldNumeric& field, Event<int, int>& event);
    void tellNews();

    GEUDFieldNumeric ValueField, MaxValueField, InfiniteUntilField, LastChangeValueTimeField,
        RestorePeriodField, RestoreDeltaValueField, IncrementalMaxValueField, LastRestoreStartTimeValueField;
    std::vector<News> news_; // for the next frame
};

}
