// Tells the analytics once a minute that somebody is playing.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class UserLifeTimeActivityObserver : public Scriptlet {
public:
    int intervalMinutes = 1;

    void onStart() override;
    void sendEvent() const;
    static void describe(Describe<UserLifeTimeActivityObserver>&);

private:
    Steplet run();
};

}
