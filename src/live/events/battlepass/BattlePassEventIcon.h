// The voyage beside the island: how far it is to the next stop, whether something waits there, and the miles that were just
// won.
#pragma once

#include "live/events/battlepass/BattlePassEvent.h"
#include "live/events/framework/BaseSinglePlayerEventIcon.h"

namespace game {

class BattlePassEventIcon : public BaseSinglePlayerEventIcon {
public:
    OnOffObjects goldTicket, episodeCompleted;
    Ref<SceneNode> score; // rises from the icon
    Ref<Label> scoreLabel;

    static void describe(Describe<BattlePassEventIcon>&);

protected:
    void updateView() override;
    Steplet progressChanged(int oldProgress) override;
};

}
