#pragma once

#include "live/events/framework/SinglePlayerEventStartPopup.h"

namespace game {

// Tells of a map, and leads there.
class LevelsChainSingleEventStartPopup : public SinglePlayerEventStartPopup {
public:
    bool onPlayButtonClicked() override;
    static void describe(Describe<LevelsChainSingleEventStartPopup>&);
};

}
