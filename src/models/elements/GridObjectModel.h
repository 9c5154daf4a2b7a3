// The static description of something on the board: a layer of a cell, or a block.
//
// A kind lists its own settings in DESCRIBE. The tag ElementType names it in level files.
//
// Equality asks whether `other`, which may stand for a whole family, includes this one: a red box equals a random box,
// not the reverse.
#pragma once

#include "models/elements/StoredModel.h"

namespace game {

inline constexpr const char* ElementType = "type";

class GridObjectModel : public StoredModel {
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

    static void describe(Describe<GridObjectModel>&);
};

}
