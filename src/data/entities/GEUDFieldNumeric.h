// A whole number of the player's data, with bounds and a rule for values that come from other devices.
#pragma once

#include "data/entities/GEUDField.h"

namespace game {

enum class SyncStrategy {
    Delta,      // changes add up
    Max,        // the larger value stays
    LastChange, // the last one in time counts, and isn't clamped
};

class GEUDFieldNumeric : public GEUDField {
public:
    static constexpr int64_t maxInt = std::numeric_limits<int>::max();
    // Of fields that hold one; every reader of JSON takes it exactly.
    static constexpr int64_t maxTime = int64_t(1) << 53;

    GEUDFieldNumeric(GEUserData& owner, std::string name, int64_t defaultValue, SyncStrategy syncStrategy,
                     int64_t minValue = 0, int64_t maxValue = maxInt);

    int64_t value() const { return value_; }
    int64_t defaultValue() const { return defaultValue_; }
    int64_t minValue() const { return minValue_; }
    int64_t maxValue() const { return maxValue_; }
    // Ignored when it is below the minimum. The value is then set anew, within the new bounds.
    void setMaxValue(int64_t value);

    // Whether local changes are clamped. Switching it on clamps the value at once, without an event.
    void setAutoClamp(bool on);

    // The value before and the one now. Raised by each set, also when they are equal.
    Event<int64_t, int64_t> valueChangeEvent;

    SyncStrategy strategy() const { return syncStrategy_; }

    void init(int64_t value, int64_t lastModificationTime = 0); // as it was stored: no change to be saved
    // Takes the value by the field's rule, that of the server without clamping it; `force` takes it as it is. But what is
    // no time always fits an int.
    void setValue(int64_t value, bool serverSync = false, bool force = false, int64_t applyTime = 0);
    bool checkValueOnOutOfRange(int64_t value) const { return minValue_ <= value && value <= maxValue_; }

    void reset() override;
    bool isDefault() const override { return value_ == defaultValue_ && lastModificationTime_ == 0; }

private:
    const int64_t defaultValue_;
    const SyncStrategy syncStrategy_;
    int64_t minValue_, maxValue_;
    int64_t value_ = defaultValue_;
    bool autoClamp_ = true;
};

}
