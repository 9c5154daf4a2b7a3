// Switches on what stays over all scenes from now on.
#pragma once

#include "app/startup/LoadingStage.h"
#include "ui/view/OnOffObjects.h"

namespace game {

class EnableTopPanelLoadingStage : public LoadingStage {
public:
    OnOffObjects enableObjects;

    void startStage() override;
    static void describe(Describe<EnableTopPanelLoadingStage>&);
};

}
