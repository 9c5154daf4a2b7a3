// Counts the slices that burst in a level. They count when it is won.
#pragma once

#include "level/board/Block.h"
#include "live/tournaments/kinds/CollectTournamentController.h"
#include "live/tournaments/kinds/FMTournamentInGameController.h"

namespace game {

class CollectTournamentInGameController : public FMTournamentInGameController {
public:
    explicit CollectTournamentInGameController(const Ref<CollectTournamentController>& controller)
        : FMTournamentInGameController(controller), target_(controller->targetBlock) {}

    Event<Ref<CellPosition>> scoreAdded; // where one burst

    void listen() override;

private:
    void watch(const SessionResumed&);
    void onBurst(Ref<Block> block);

    std::string target_;
};

}
