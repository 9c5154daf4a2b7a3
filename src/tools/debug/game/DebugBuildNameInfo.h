#pragma once

#include "core/game.h"
#include "engine/ui/Label.h"

namespace game {

// Shows developers which build this is, wherever it stands.
class DebugBuildNameInfo : public Scriptlet {
public:
    Ref<Label> labelBuildInfo;

    void onStart() override;
    static void describe(Describe<DebugBuildNameInfo>&);
};

}
