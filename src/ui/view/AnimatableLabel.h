// A number that counts to its new value, in real time.
#pragma once

#include "core/game.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Label.h"

namespace game {

class AnimatableLabel : public Scriptlet {
public:
    Ref<Label> textCounter; // none: the one on its node
    int spaceFor = 0;       // a space before so many digits, and before as many more: "1 350"

    // The format has {0} for the number, such as "+{0}". Another call takes over.
    void animateCounter(int from, int to, double animationTime, const std::string& textFormat = "{0}");
    static std::string spaced(const std::string& number, int digits);
    bool isCounting() const { return counting_.isRunning(); }

    void onCreate() override;
    static void describe(Describe<AnimatableLabel>&);

private:
    Tween counting_;
};

}
