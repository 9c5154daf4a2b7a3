// Waits for the bundles that the player's progress can't do without, and shows how far they are. For a loading screen that
// has room for it; the usual one leaves that to the scene "Downloading".
#pragma once

#include "app/startup/LoadingStage.h"
#include "engine/scene/SceneNode.h"

namespace game {

class DownloadingLoadingStage : public LoadingStage, public virtual ILoadingProgressProvider {
public:
    Ref<SceneNode> downloadingView;

    void startStage() override;
    float progress() const override;
    static void describe(Describe<DownloadingLoadingStage>&);

private:
    Steplet wait();
    void finish();

    int totalOperations_ = 0;
};

}
