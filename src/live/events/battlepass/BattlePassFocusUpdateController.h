// Leads the player's eye over a long list. A finger takes it over at any time.
#pragma once

#include "core/game.h"
#include "engine/ui/ScrollView.h"

namespace game {

class BattlePassFocusUpdateController : public Scriptlet {
public:
    Ref<ScrollView> scrollRect;

    void updateFocus(Vec2 position, double seconds,
                     Action<> done = {}); // as that of the view; 0 seconds: at once

    static void describe(Describe<BattlePassFocusUpdateController>&);
};

}
