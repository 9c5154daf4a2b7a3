// Finds nodes by their names.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"

namespace game {

class SceneFindTool {
public:
    using IsWantedName = std::function<bool(const std::string& name)>;
    explicit SceneFindTool(IsWantedName isWantedName) : isWantedName_(std::move(isWantedName)) {}

    // The root and all below it, parents first; without one the whole scene.
    std::vector<Ref<SceneNode>> filterObjects(const Ref<SceneNode>& root = {}) const;

private:
    void collect(const Ref<SceneNode>& node, std::vector<Ref<SceneNode>>& found) const;

    const IsWantedName isWantedName_;
};

}
