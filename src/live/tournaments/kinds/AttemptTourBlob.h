#pragma once

#include "engine/ui/Label.h"
#include "level/bubbles/Blob.h"

namespace game {

// The cup and the points of a won level.
class AttemptTourBlob : public Blob {
public:
    static constexpr double shownFor = 1.5; // seconds

    std::vector<Ref<SceneNode>> medals; // by the tries that failed before
    Ref<Label> counter;

    void display() override;
    static void describe(Describe<AttemptTourBlob>&);
};

}
