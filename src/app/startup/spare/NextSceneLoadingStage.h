// The last stage of a loading screen that leads to a scene by itself.
#pragma once

#include "app/scenes/SceneLoaderFactory.h"
#include "app/startup/LoadingStage.h"

namespace game {

class NextSceneLoadingStage : public LoadingStage {
public:
    std::string nextSceneTag;
    Ref<SceneLoaderFactory> sceneLoaderFactory; // none: the usual one

    void startStage() override;
    static void describe(Describe<NextSceneLoadingStage>&);

private:
    void onSceneLoaded();
};

}
