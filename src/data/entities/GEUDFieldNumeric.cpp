/*
 * Keeps a number within its bounds and applies its sync rule. setValue() clamps, applies the rule,
 * counts a change to be saved and raises the event; init() only stores and raises, and reset()
 * counts without raising.
 */
#include "data/entities/GEUDFieldNumeric.h"

namespace game {

GEUDFieldNumeric::GEUDFieldNumeric(GEUserData& owner, std::string name, int64_t defaultValue,
                                   SyncStrategy syncStrategy, int64_t minValue, int64_t maxValue)
    : GEUDField(owner, std::move(name)), defaultValue_(defaultValue), syncStrategy_(syncStrategy),
      minValue_(minValue), maxValue_(maxValue) {}

void GEUDFieldNumeric::setMaxValue(int64_t value) {
    if (value == maxValue_ || value < minValue_) return;
    maxValue_ = value;
    setValue(value_);
}

void GEUDFieldNumeric::setAutoClamp(bool on) {
    if (on && !autoClamp_) value_ = std::clamp(value_, minValue_, maxValue_);
    autoClamp_ = on;
}

void GEUDFieldNumeric::init(int64_t value, int64_t lastModificationTime) {
    int64_t previous = std::exchange(value_, value);
    lastModificationTime_ = lastModificationTime;
    valueChangeEvent.raise(previous, value_);
}

void GEUDFieldNumeric::setValue(int64_t value, bool serverSync, bool force, int64_t applyTime) {
    if (syncStrategy_ == SyncStrategy::LastChange) {
        // A server value older than the last change is dropped; one of the same time is taken.
        if (serverSync && applyTime < lastModificationTime_) return;
        lastModificationTime_ = std::max(lastModificationTime_, applyTime);
    }
    bool isClamped = autoClamp_ && !serverSync && !force && syncStrategy_ != SyncStrategy::LastChange;
    int64_t least = isClamped ? minValue_ : -maxInt;
    // With bounds 0 to 5, a local 7 becomes 5, but one from the server stays 7. A maximum above
    // maxInt widens the limit, so times fit.
    int64_t most = isClamped ? maxValue_ : std::max(maxInt, maxValue_);
    int64_t previous = value_;
    value_ = std::clamp(value, least, most);
    // A smaller value leaves the old one in place, yet still counts as a change and raises the
    // event.
    if (syncStrategy_ == SyncStrategy::Max && !force) value_ = std::max(previous, value_);
    countChange();
    valueChangeEvent.raise(previous, value_);
}

void GEUDFieldNumeric::reset() {
    if (isDefault()) return;
    value_ = defaultValue_;
    lastModificationTime_ = 0;
    countChange();
}

}
