/*
 * Finds scene descriptions by name, type or tag with a linear search through the list. All three
 * lookups share one helper, so the order of the list decides between several that fit. The results
 * point into the vector itself and hold only until it is changed.
 */
#include "core/settings/ScenesContainer.h"

#include "engine/base/Text.h"

namespace game {

DESCRIBE_ENUM(SceneType, InGame, Lobby, Preloader, Downloading, Unknown, Transitional);
// The texts are the names under which the fields are described; the members can't be renamed here
// alone without the two drifting apart.
DESCRIBE(SceneDescription) {
    d.field("tag", &SceneDescription::tag);
    d.field("type", &SceneDescription::type);
    d.field("scene", &SceneDescription::scene);
}
DESCRIBE(ScenesContainer) {
    d.base<Assetlet>();
    d.field("scenes", &ScenesContainer::scenes);
}

namespace {

template<class Fits> const SceneDescription* first(const std::vector<SceneDescription>& scenes, Fits fits) {
    auto found = std::ranges::find_if(scenes, fits);
    return found == scenes.end() ? nullptr : &*found;
}

}

const SceneDescription* ScenesContainer::getSceneDescription(std::string_view sceneName) const {
    // The wanted name is lowered once, when the lambda is made, and each scene's name as it is
    // compared: "Lobby" and "LOBBY" both become "lobby" and match.
    return first(scenes,
                 [name = Text::lower(sceneName)](auto& scene) { return Text::lower(scene.name()) == name; });
}
const SceneDescription* ScenesContainer::getSceneDescription(SceneType type) const {
    return first(scenes, [=](auto& scene) { return scene.type == type; });
}
const SceneDescription* ScenesContainer::getSceneDescriptionByTag(std::string_view tag) const {
    return first(scenes, [=](auto& scene) { return scene.tag == tag; });
}

// For callers that can't go on without the scene: a missing one becomes an Error that carries the
// name, where the lookups return null.
SceneType ScenesContainer::getType(const std::string& sceneName) const {
    auto* scene = getSceneDescription(sceneName);
    if (!scene) throw Error("Unable to find scene " + sceneName + " in container");
    return scene->type;
}

}
