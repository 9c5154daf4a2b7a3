// The tunnel through which a level's character walks from its start to its finish. Its places count from the corner of the
// first sector.
#pragma once

#include "core/json/JSONNode.h"
#include "models/ingame/IntVector2.h"

namespace game {

class InGameTunnelModel {
public:
    static constexpr int uninited = -1;

    int startCol = uninited, startRow = uninited, finishCol = uninited, finishRow = uninited;
    std::vector<IntVector2> path;      // in path order
    bool forbidFallIntoTunnel = false; // its positions take no part in falling and refill

    InGameTunnelModel() = default;
    explicit InGameTunnelModel(const JSONNode& json);
    JSONClass toJson() const;

    bool isInited() const {
        return startCol != uninited && startRow != uninited && finishCol != uninited && finishRow != uninited;
    }
    // Steps from each path position to the finish; -1 where no way leads.
    std::vector<int> getPathMarks() const;
    // A way leads from the start to the finish, and every path position lies on one.
    bool isValid() const;
};

}
