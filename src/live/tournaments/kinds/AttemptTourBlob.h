// The cup and the points of a won level.
#pragma once

#include "engine/ui/Label.h"
#include "level/bubbles/Blob.h"
#include "live/tournaments/kinds/CupsView.h"

namespace game {

class AttemptTourBlob : public Blob {
public:
    static constexpr double shownFor = 1.5; // seconds

    Ref<CupsView> medals;
    Ref<Label> counter;

    void display() override;
    static void describe(Describe<AttemptTourBlob>&);
};

}
