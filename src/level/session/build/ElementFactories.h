// Factories for all built-in kinds of cells and blocks, with templates made by code: a bare component each.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"

namespace game {

void addElementFactories(const Ref<SceneNode>& board);

}
