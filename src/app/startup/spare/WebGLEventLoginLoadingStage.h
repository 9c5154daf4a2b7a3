// Where a build for browsers logs in with what the page around it knows. Every other build goes on at once.
#pragma once

#include "app/startup/LoadingStage.h"

namespace game {

class WebGLEventLoginLoadingStage : public LoadingStage {
public:
    void startStage() override { stageFinished.raise(); }
    static void describe(Describe<WebGLEventLoginLoadingStage>&);
};

}
