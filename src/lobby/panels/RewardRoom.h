// Every kind of reward on one table, to look at. A button lets some of them be given, without a player who gets them.
#pragma once

#include "goods/views/ResourceViewFactoryMap.h"

namespace game {

class RewardRoom : public Scriptlet {
public:
    Ref<ResourceViewFactoryMap> gifts;
    Ref<SceneNode> table, popupReward; // the second one is copied

    void give(int things);

    void onStart() override;
    static void describe(Describe<RewardRoom>&);

private:
    static UDModifications all();

    int next_ = 0; // of all things
};

}
