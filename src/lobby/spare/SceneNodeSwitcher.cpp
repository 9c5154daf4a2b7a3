/*
 * Makes the target nodes known as the field "_targetObjects".
 */
#include "lobby/spare/SceneNodeSwitcher.h"

namespace game {

DESCRIBE(SceneNodeSwitcher) {
    d.base<Scriptlet>();
    d.field("_targetObjects", &SceneNodeSwitcher::targetObjects);
}

}
