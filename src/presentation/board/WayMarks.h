// Small pale arrows where things don't simply fall down: between blocks that gravity draws another way, and at each
// corner of a raft's way.
#pragma once

#include "level/board/InGameGrid.h"

namespace game {

class WayMarks {
public:
    static void build(const InGameGrid& grid, const Ref<SceneNode>& parent);
};

}
