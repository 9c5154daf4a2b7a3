// The static description of something on the board: a layer of a cell, or a block.
//
// A kind lists its own settings in DESCRIBE. The tag elementType names it in level files, and who plays it on the board.
//
// Equality asks whether `other`, which may stand for a whole family, includes this one: a red box equals a random box,
// not the reverse.
#pragma once

#include "models/elements/StoredModel.h"

namespace game {

inline constexpr const char* elementType = "type";

enum class Spread { ink = 1, vine = 2, cable = 4, iceCube = 8 };

class GridObjectModel : public StoredModel {
public:
    std::string type;
    std::string view;
    int lifeCount = 0; // hits that it takes before it goes
    // Only rows of the registry say these; level files don't hold them.
    std::string countsAs;           // the view whose goal it serves, too
    int keepsOut = 0;               // what doesn't spread to where this is
    bool spreads = false;           // a goal to clear it grows with it
    std::vector<std::string> makes; // views of what it brings onto the board…
    // … and ids of what this level chose for that.
    virtual std::vector<int> chosenToMake() const { return {}; }
    bool isClosedTo(Spread what) const { return keepsOut & int(what); }
    void takeRow(const GridObjectModel& builtIn); // all that level files don't hold

    bool equals(const BaseModel& other) const override;
    // Beyond Equals: stands for the same elements, too.
    virtual bool isSame(const GridObjectModel& other) const;

    // What else counts as this element.
    virtual std::vector<int> getLifeCounts() const { return {lifeCount}; }
    virtual std::vector<std::string> getPossibleGeneratedBlocks() const { return {view}; }

    static void describe(Describe<GridObjectModel>&);
};

}
