// Factories for all kinds of cells and blocks, with templates made by code: a bare component each. A kind with a behaviour
// of its own is a class that names the element types that it serves, or "type/view" for a single view of one:
//
//   DESCRIBE(BombBlock) { d.base<MagicCandyBlock>().tag(elementType, "bombBlock"); }
//   DESCRIBE(VacuumBombBlock) { d.base<MagicCandyBlock>().tag(elementType, "bombBlock/blackBombBlock"); }
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"

namespace game {

void addElementFactories(const Ref<SceneNode>& board);

}
