// Shows the player's island from the first picture on: as it was photographed at the end of the last day. Before that its
// image stays what it is.
#pragma once

#include "core/game.h"
#include "engine/assets/Texture.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class LastDayPhoto : public Scriptlet {
public:
    static void keep(const Ref<Texture>& photo); // in place of the one before

    void onCreate() override;
    static void describe(Describe<LastDayPhoto>&);

private:
    static constexpr const char *fileName = "last_day.png", *wasTaken = "lastDayPhoto";
};

}
