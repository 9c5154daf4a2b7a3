/*
 * Acts on the topmost node, so the whole tree around it stays.
 */
#include "core/registry/Immortal.h"

#include "engine/scene/SceneNode.h"

namespace game {

DESCRIBE(Immortal) { d.base<Scriptlet>(); }

void Immortal::onCreate() { node()->root()->keepAcrossScenes(); }

}
