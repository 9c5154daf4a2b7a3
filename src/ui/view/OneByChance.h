// Shows one of its children: which one is left to chance, but the same wherever it is asked in one scene.
#pragma once

#include "core/game.h"
#include "engine/base/Event.h"
#include "engine/scene/SceneNode.h"

namespace game {

class OneByChance : public Scriptlet {
public:
    static inline Event<std::vector<Ref<SceneNode>>&> choosing; // takes out who can't be there

    void onCreate() override;
    static void describe(Describe<OneByChance>&);

private:
    static inline Ref<SceneNode> scene_;
    static inline float choice_ = 0;
};

}
