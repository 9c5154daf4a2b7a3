// A part of a popup that shows one reward.
#pragma once

#include "core/game.h"
#include "engine/base/Steplet.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class BaseRewardPanel : public Scriptlet {
public:
    double animatedShowTime = 0.5; // seconds

    Steplet animatedShow(); // ends when it has come
    void immediatelyShow();
    static std::string convertCountToString(int count); // "+5", but "0"

    static void describe(Describe<BaseRewardPanel>&);

protected:
    virtual void onAnimatedShow() {}
    virtual void onImmediatelyShow() {}
};

}
