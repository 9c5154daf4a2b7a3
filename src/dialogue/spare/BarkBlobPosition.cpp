/*
 * Registers two nodes as the anchors which IBarkBlobPosition hands out.
 */
#include "dialogue/spare/BarkBlobPosition.h"

namespace game {

DESCRIBE(BarkBlobPosition) {
    d.base<Scriptlet>().implements<IBarkBlobPosition>();
    d.field("barkPosition", &BarkBlobPosition::bark);
    d.field("blobPosition", &BarkBlobPosition::blob);
}

}
