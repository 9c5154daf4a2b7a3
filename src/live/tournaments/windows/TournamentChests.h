// How far the chests of a tournament are: a bar with each at its mark. Those that were opened stay open.
#pragma once

#include "live/tournaments/core/TournamentControllerWithSubTargets.h"
#include "ui/widgets/ProgressBarController.h"

namespace game {

class TournamentChests : public Scriptlet {
public:
    Ref<ProgressBarController> bar; // its full value is 1
    Ref<Label> progressText;
    std::vector<Ref<SceneNode>> chests; // with Closed, Open, and the label Amount

    void show(const TournamentControllerWithSubTargets& tournament);
    void open(int number); // counted from 0

    static void describe(Describe<TournamentChests>&);
};

}
