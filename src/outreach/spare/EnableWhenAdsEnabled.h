// Its node is seen by those who are shown films that nobody asked for.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class EnableWhenAdsEnabled : public Scriptlet {
public:
    void onCreate() override { onFrame(); }
    void onFrame() override;
    static void describe(Describe<EnableWhenAdsEnabled>&);
};

}
