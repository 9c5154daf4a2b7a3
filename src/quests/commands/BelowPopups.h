// A copy of that blueprint over the island and below all popups, or absent. When there is no such blueprint, the complaint is
// logged.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"

namespace game {

Ref<SceneNode> makeBelowPopups(const char* blueprintName, const char* complaint);

}
