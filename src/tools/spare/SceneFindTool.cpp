/*
 * Walks the nodes depth first and gathers those whose names pass the predicate in one shared
 * vector.
 */
#include "tools/spare/SceneFindTool.h"

#include "engine/scene/Scenes.h"

namespace game {

std::vector<Ref<SceneNode>> SceneFindTool::filterObjects(const Ref<SceneNode>& root) const {
    std::vector<Ref<SceneNode>> found;
    for (auto& one : root ? std::vector{root} : Scenes::roots()) collect(one, found);
    return found;
}

void SceneFindTool::collect(const Ref<SceneNode>& node, std::vector<Ref<SceneNode>>& found) const {
    // A match doesn't end the descent: what lies below it is tested too.
    if (isWantedName_(node->name)) found.push_back(node);
    for (auto* child : node->children()) collect(child, found);
}

}
