// Brings a level that was written under older rules up to the present ones, in memory, each time it is loaded to be
// played. A rule that fails is logged and passed over: none can keep a level from loading.
#pragma once

#include "models/ingame/InGameModel.h"

namespace game {

class InGameModelFixController {
public:
    // True when the rule changed the model.
    struct InGameModelFix {
        const char* name;
        bool (*fixInGame)(InGameModel&);
    };
    static const std::vector<InGameModelFix>& loadTimeFixes();
    static bool fix(const std::vector<InGameModelFix>& fixes, InGameModel& inGame);
};

// The block that a running collect tournament puts into every level. Tournaments register it.
class ICollectTournament {
public:
    virtual ~ICollectTournament() = default;
    virtual std::string targetBlockView() const = 0;                     // empty: none runs
    virtual bool isCollected(const std::string&) const { return false; } // a live event wants such blocks
};

}
