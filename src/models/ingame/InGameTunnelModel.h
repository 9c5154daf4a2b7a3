#pragma once

#include "core/json/JSONNode.h"
#include "models/ingame/IntVector2.h"

namespace game {

// The tunnel through which a level's character walks from its start to its finish.
class InGameTunnelModel {
public:
    static constexpr int UNINITED = -1;

    int StartCol = UNINITED, StartRow = UNINITED, FinishCol = UNINITED, FinishRow = UNINITED;
    std::vector<IntVector2> Path;      // in path order
    bool ForbidFallIntoTunnel = false; // its positions take no part in falling and refill

    InGameTunnelModel() = default;
    explicit InGameTunnelModel(const JSONNode& json);
    JSONClass ToJson() const;

    bool IsInited() const {
        return StartCol != UNINITED && StartRow != UNINITED && FinishCol != UNINITED && FinishRow != UNINITED;
    }
    // Steps from each path position to the finish; -1 where no way leads.
    std::vector<int> GetPathMarks() const;
    // A way leads from the start to the finish, and every path position lies on one.
    bool IsValid() const;
};

}
