// A text of the player's data, with the time of its last change.
#pragma once

#include "data/entities/GEUDField.h"

namespace game {

class GEUDFieldString : public GEUDField {
public:
    explicit GEUDFieldString(GEUserData& owner, std::string name, std::string defaultValue = {})
        : GEUDField(owner, std::move(name)), defaultValue_(std::move(defaultValue)) {}

    const std::string& value() const { return value_; }

    // The text before and the one now. Raised by each set, also when they are equal.
    Event<std::string, std::string> valueChangeEvent;

    void init(std::string value, int64_t lastModificationTime); // as it was stored: no change to be saved
    void setValue(std::string value, int64_t applyTime = -1);   // -1: now

    void reset() override;
    bool isDefault() const override { return value_ == defaultValue_ && lastModificationTime_ == 0; }

private:
    void set(std::string value, int64_t lastModificationTime);

    const std::string defaultValue_;
    std::string value_ = defaultValue_;
};

}
