// Shows developers which build this is, wherever it stands.
#pragma once

#include "core/game.h"
#include "engine/ui/Label.h"

namespace game {

class DebugBuildNameInfo : public Scriptlet {
public:
    Ref<Label> labelBuildInfo;

    void onStart() override;
    static void describe(Describe<DebugBuildNameInfo>&);
};

}
