// The window of a StreakEventController: of its rewards those are gone that lie behind the player, but never the last.
#pragma once

#include "live/events/framework/SinglePlayerEventMainPopup.h"

namespace game {

class StreakEventStartPopup : public SinglePlayerEventMainPopup {
public:
    std::vector<Ref<SceneNode>> rewards;

    void onStart() override;
    static void describe(Describe<StreakEventStartPopup>&);
};

}
