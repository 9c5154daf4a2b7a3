// Who stands behind the counter: Panda, or Ilka while the story has sent Panda away.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class BarKeeper : public Scriptlet {
public:
    Ref<SceneNode> panda, ilka;

    void onCreate() override;
    static void describe(Describe<BarKeeper>&);
};

}
