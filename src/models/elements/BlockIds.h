// The tag of a field that holds ids of the level's blocks. A level's text names them there.
//
//   d.field("AvailableBlocks", …).tag(modelField, "availableBlocks").tag(blockIds, "yes");
#pragma once

namespace game {

inline constexpr const char* blockIds = "blocks";

}
