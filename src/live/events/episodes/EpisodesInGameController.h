// Tells a feast how its own levels go. In all others nothing is at stake.
#pragma once

#include "level/Events.h"
#include "live/events/episodes/EpisodesEvent.h"
#include "live/events/framework/BaseSinglePlayerInGameController.h"

namespace game {

class EpisodesInGameController : public BaseSinglePlayerInGameController<EpisodesEvent> {
public:
    static void describe(Describe<EpisodesInGameController>&);

protected:
    void onActivateEvent() override;

private:
    bool isOwnLevel() const;
    void onLost();
};

}
