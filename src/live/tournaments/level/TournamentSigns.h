// Keeps the signs of tournaments in the line of signs, behind that of a live event if there is one.
#pragma once

#include "core/game.h"
#include "engine/ui/UiRect.h"

namespace game {

class TournamentSigns : public Scriptlet {
public:
    Ref<SceneNode> others, row; // what stands before them; what moves

    void onFrame() override;
    static void describe(Describe<TournamentSigns>&);
};

}
