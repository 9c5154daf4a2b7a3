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
    GEUDFieldNumeric(GEUserData& owner, std::string name, int defaultValue, SyncStrategy syncStrategy,
                     int minValue = 0, int maxValue = std::numeric_limits<int>::max());

    int value() const { return value_; }
    int defaultValue() const { return defaultValue_; }
    int minValue() const { return minValue_; }
    int maxValue() const { return maxValue_; }
    // Ignored when it is below the minimum. The value is then set anew, within the new bounds.
    void setMaxValue(int value);

    // Whether local changes are clamped. Switching it on clamps the value at once, without an event.
    void setAutoClamp(bool on);

    // The value before and the one now. Raised by each set, also when they are equal.
    Event<int, int> valueChangeEvent;

    SyncStrategy strategy() const { return syncStrategy_; }

    void init(int value, int lastModificationTime = 0); // as it was stored: no change to be saved
    // Takes the value by the field's rule, that of the server without clamping it; `force` takes it as it is.
    void setValue(int64_t value, bool serverSync = false, bool force = false, int applyTime = 0);
    bool checkValueOnOutOfRange(int64_t value) const { return minValue_ <= value && value <= maxValue_; }

    void reset() override;
    bool isDefault() const override { return value_ == defaultValue_ && lastModificationTime_ == 0; }

private:
    const int defaultValue_;
    const SyncStrategy syncStrategy_;
    int minValue_, maxValue_;
    int value_ = defaultValue_;
    bool autoClamp_ = true;
};

}
