// Asks the player aboard. Until then the icon on the island leads here.
#pragma once

#include "live/events/battlepass/BattlePassEvent.h"
#include "live/events/framework/SinglePlayerEventStartPopup.h"

namespace game {

class BattlePassEventStartPopup : public SinglePlayerEventStartPopup {
public:
    bool onPlayButtonClicked() override {
        if (auto voyage = singleEvent().as<BattlePassEvent>()) voyage->acceptEvent();
        return SinglePlayerEventStartPopup::onPlayButtonClicked();
    }
    static void describe(Describe<BattlePassEventStartPopup>&);
};

}
