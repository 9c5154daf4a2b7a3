// The static description of something on the board: a layer of a cell, or a block.
//
// A kind lists its own settings in DESCRIBE, each with its key in level files (ModelField); reading, writing and
// comparing follow from that. The tag ElementType names the kind in level files.
//
// Equality asks whether `other`, which may stand for a whole family, includes this one: a red box equals a random box,
// not the reverse.
#pragma once

#include "core/util/BaseModel.h"

namespace game {

inline constexpr const char* ElementType = "type";

class GridObjectModel : public BaseModel {
public:
    std::string Type;
    std::string View;
    int LifeCount = 0; // hits that it takes before it goes

    bool Equals(const BaseModel& other) const override;
    // Beyond Equals: stands for the same elements, too.
    virtual bool IsSame(const GridObjectModel& other) const;

    // What else counts as this element.
    virtual std::vector<int> GetLifeCounts() const { return {LifeCount}; }
    virtual std::vector<std::string> GetPossibleGeneratedBlocks() const { return {View}; }

    JSONClass ToJson(bool saveClassType = false) const override;
    void FromJson(const JSONNode& json) override;

    static void describe(Describe<GridObjectModel>&);

protected:
    // Tags of fields: a list is compared as a set unless it is ordered; one with a rule of its own isn't compared here.
    static constexpr const char *Ordered = "ordered", *OwnRule = "own rule";
};

}
