// How many boards a server still has to send.
#pragma once

#include "engine/ui/Label.h"
#include "tools/debug/BaseDebugComponent.h"

namespace game {

class DebugToolLevelsLoadingView : public BaseDebugComponent {
public:
    Ref<Label> label, isMainSeasonLoadedLabel;
    static void describe(Describe<DebugToolLevelsLoadingView>&);

protected:
    void init() override { startSteplet(follow()); }

private:
    Steplet follow();
    void refresh();
};

}
