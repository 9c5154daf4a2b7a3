// One of the cups that a level brings, by the tries that failed before.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"

namespace game {

class CupsView : public Scriptlet {
public:
    enum class Cups { Gold, Silver, Bronze, Participation };

    std::vector<Ref<SceneNode>> icons; // in that order

    void show(Cups cup) const {
        for (size_t i = 0; i < icons.size(); ++i) icons[i]->setActive(i == size_t(cup));
    }
    static void describe(Describe<CupsView>&);
};

}
