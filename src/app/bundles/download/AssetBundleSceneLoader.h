// Also opens the bundle of the scene, and closes those that nobody needs any more. When the bundle isn't on the device yet,
// the player sees it come, and then goes where they wanted to.
#pragma once

#include "app/scenes/SceneLoader.h"

namespace game {

class AssetBundleSceneLoader : public SceneLoader {
public:
    static void describe(Describe<AssetBundleSceneLoader>&);

protected:
    Steplet getSceneLoadOperation() override;
    Steplet getTmpSceneLoadOperation() override { return loadLevel(tmpSceneName); }

private:
    Steplet loadLevel(std::string name);
};

}
