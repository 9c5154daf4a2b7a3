#include "engine/base/Describe.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Button.h"
#include "live/events/levelschain/SingleEventsLobby.h"
#include "tools/runs/weeks/Habit.h"

namespace game {

namespace {

// On a map: plays its levels in two visits of three, and else only looks at it.
class MapsHabit : public Habit {
public:
    bool act() override {
        auto map = Scenes::find<SingleEventsLobby>();
        auto play = map ? map->playIcon->node()->get<Button>() : nullptr;
        if (!play || !play->isUsable()) return false; // it still shows what was won
        if (life.levelsLeft() > 0 && life.visit % 3)
            Input::simulate().tap(play->node());
        else
            Input::simulate().key(Key::Back);
        return true;
    }

    static void describe(Describe<MapsHabit>&);
};

DESCRIBE(MapsHabit) { d.base<Habit>().creates<Habit>(); }

}

}
