// A packed scene by its short name, among the built-in ones and in open bundles.
#pragma once

#include "engine/scene/Scenes.h"

namespace engine {

Scenes::Found findPackedScene(const std::string& name);
// Begins to read one that will soon be loaded. Only the latest is kept.
void preparePackedScene(const std::string& name);

}
