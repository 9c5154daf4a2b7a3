/*
 * Stores a text with its time and tells listeners of it. Both init and setValue end in set, but of
 * the two only setValue calls countChange; reset counts as well, yet raises no event.
 */
#include "data/entities/GEUDFieldString.h"

#include "core/steplets/TimeUtils.h"

namespace game {

void GEUDFieldString::init(std::string value, int64_t lastModificationTime) {
    set(std::move(value), lastModificationTime);
}

void GEUDFieldString::setValue(std::string value, int64_t applyTime) {
    countChange();
    set(std::move(value), applyTime == -1 ? TimeUtils::getUnixTimeStamp() : applyTime);
}

void GEUDFieldString::set(std::string value, int64_t lastModificationTime) {
    // The old text is kept because the event needs both; value_ and its time are already new when
    // listeners run.
    std::string previous = std::exchange(value_, std::move(value));
    lastModificationTime_ = lastModificationTime;
    valueChangeEvent.raise(previous, value_);
}

void GEUDFieldString::reset() {
    value_ = defaultValue_;
    lastModificationTime_ = 0;
    countChange();
}

}
