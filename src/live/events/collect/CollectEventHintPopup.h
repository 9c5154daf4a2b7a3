// There is nothing to make at the stall: it says where to get it, and leads there. The player may want to hear no more of it.
#pragma once

#include "engine/ui/Toggle.h"
#include "live/events/framework/SinglePlayerEventMainPopup.h"

namespace game {

class CollectEventHintPopup : public SinglePlayerEventMainPopup {
public:
    Ref<Toggle> dontShowAgain;

    bool onPlayButtonClicked() override;
    static void describe(Describe<CollectEventHintPopup>&);
};

}
