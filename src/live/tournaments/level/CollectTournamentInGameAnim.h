#pragma once

#include "core/util/IInjectableOf.h"
#include "engine/ui/Label.h"
#include "live/tournaments/kinds/CollectTournamentInGameController.h"

namespace game {

// "+ 3" over slices that burst. It counts on while more do.
class CollectTournamentInGameAnim : public Scriptlet {
public:
    Ref<SceneNode> look;
    Ref<Label> counter;

    void onStart() override;
    void onDestroy() override;
    static void describe(Describe<CollectTournamentInGameAnim>&);

private:
    void scoreAdded(const Ref<CellPosition>& position);
    void onAnimationComplete();

    std::weak_ptr<CollectTournamentInGameController> level_;
    int scoresToShow_ = 0;
    Tween goes_;
};

}
