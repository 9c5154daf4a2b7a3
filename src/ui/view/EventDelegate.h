// What is to be done at a moment: each time, or only the next time.
#pragma once

#include "core/game.h"
#include "engine/base/UiEvent.h"

namespace game {

class EventDelegate {
public:
    UiEvent actions;

    void add(Action<> action, bool isOneShot = false);
    void execute(); // the one-shots last
    static void execute(const std::vector<EventDelegate*>& list);

    static void describe(Describe<EventDelegate>&);

private:
    std::vector<Action<>> oneShots_;
};

}
