// One value of the player's data. It belongs to the GEUserData in which it is declared:
//
//   GEUDFieldNumeric state{*this, "state", 0, SyncStrategy::Max};
//
// The name is its key in the stored data and in modifications. The changes that were not yet saved are counted: a
// finished save takes one off, so that a change made while it ran still counts.
#pragma once

#include "core/game.h"
#include "engine/base/Event.h"

namespace game {

class GEUserData;

class GEUDField {
public:
    GEUDField(GEUserData& owner, std::string name);
    GEUDField(const GEUDField&) = delete;
    virtual ~GEUDField() = default;

    const std::string& name() const { return name_; }
    virtual void reset() = 0; // back to the default; raises no event
    virtual bool isDefault() const = 0;

    // Unix time, of fields of which the last change counts; 0: never changed.
    int64_t lastModificationTime() const { return lastModificationTime_; }

    bool isChanged() const { return changesCount_ > 0; }
    void markAsSaved() { changesCount_ = std::max(0, changesCount_ - 1); }

protected:
    void countChange() { changesCount_++; }

    int64_t lastModificationTime_ = 0;

private:
    std::string name_;
    int changesCount_ = 0;
};

}
