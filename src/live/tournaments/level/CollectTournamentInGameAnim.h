// "+ 3" over slices that burst. It counts on while more do.
#pragma once

#include "core/util/IInjectableOf.h"
#include "engine/ui/Label.h"
#include "live/tournaments/kinds/CollectTournamentInGameController.h"

namespace game {

class CollectTournamentInGameAnim : public Scriptlet {
public:
    Ref<SceneNode> look;
    Ref<Label> counter;

    void onStart() override;
    static void describe(Describe<CollectTournamentInGameAnim>&);

private:
    void scoreAdded(const Ref<CellPosition>& position);
    void onAnimationComplete() { scoresToShow_ = 0; } // the next ones count anew
    bool isGoal() const;                              // of this level, too

    std::weak_ptr<CollectTournamentInGameController> level_;
    int scoresToShow_ = 0;
};

}
