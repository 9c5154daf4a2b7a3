// The stage that starts the game itself; see Loader.
#pragma once

#include "app/startup/Loader.h"
#include "app/startup/LoadingStage.h"

namespace game {

class LoaderLoadingStage : public LoadingStage {
public:
    Ref<Loader> loader;

    void startStage() override;
    static void describe(Describe<LoaderLoadingStage>&);

private:
    bool isInited_ = false;
};

}
