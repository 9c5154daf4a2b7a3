// The scenes of the game: what kind each is, the tag by which code asks for it, and where it lies.
#pragma once

#include "core/registry/SingletonAssetlet.h"
#include "core/util/PathAndBundleNamePair.h"

namespace game {

enum class SceneType { InGame, Lobby, Preloader, Downloading, Unknown, Transitional };

struct SceneDescription {
    std::string tag;
    SceneType type = SceneType::Unknown;
    PathAndBundleNamePair scene;

    const std::string& name() const { return scene.shortName; }
    const std::string& assetBundleName() const { return scene.assetBundleName; }
    static void describe(Describe<SceneDescription>&);
};

class ScenesContainer : public SingletonAssetlet<ScenesContainer> {
public:
    std::vector<SceneDescription> scenes;

    // The first that fits; null when none does. Letter case of a name doesn't matter, that of a tag does.
    const SceneDescription* getSceneDescription(std::string_view sceneName) const;
    const SceneDescription* getSceneDescription(SceneType type) const;
    const SceneDescription* getSceneDescriptionByTag(std::string_view tag) const;
    SceneType getType(const std::string& sceneName) const; // throws for an unknown scene

    static void describe(Describe<ScenesContainer>&);
};

}
