// The pig beside the island, with the gold that is in it.
#pragma once

#include "engine/ui/Label.h"
#include "live/events/framework/BaseSinglePlayerEventIcon.h"
#include "live/events/piggybank/PiggyBankController.h"

namespace game {

class PiggyBankLobbyIcon : public BaseSinglePlayerEventIcon {
public:
    std::vector<Ref<SceneNode>> safesView; // too little in it, can be opened, full
    Ref<SceneNode> blob;                   // calls the player
    Ref<Label> blobCounter;

    static void describe(Describe<PiggyBankLobbyIcon>&);

protected:
    void updateView() override;
};

}
