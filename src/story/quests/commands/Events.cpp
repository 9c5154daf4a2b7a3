/*
 * Lists the four fields of TileSet under the names by which they are known outside the code.
 */
#include "story/quests/commands/Events.h"

namespace game {

DESCRIBE(TileSet) {
    d.field("Type", &TileSet::type);
    d.field("IsoActionEventType", &TileSet::isoActionEventType);
    d.field("IsoObjectName", &TileSet::isoObjectName);
    d.field("IsoObjectStateName", &TileSet::isoObjectStateName);
}

}
