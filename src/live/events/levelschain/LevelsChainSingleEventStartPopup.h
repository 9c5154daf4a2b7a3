// Tells of a map, and leads there.
#pragma once

#include "live/events/framework/SinglePlayerEventStartPopup.h"

namespace game {

class LevelsChainSingleEventStartPopup : public SinglePlayerEventStartPopup {
public:
    bool onPlayButtonClicked() override;
    static void describe(Describe<LevelsChainSingleEventStartPopup>&);
};

}
