// The stall's icon. After a won level it says how much has burst there for the stall.
#pragma once

#include "engine/ui/Label.h"
#include "live/events/framework/BaseSinglePlayerEventIcon.h"

namespace game {

class CollectEventLobbyIcon : public BaseSinglePlayerEventIcon {
public:
    Ref<Label> collectedText;

    void onEnable() override;
    static void describe(Describe<CollectEventLobbyIcon>&);

private:
    Steplet showCollected(int amount);
};

}
