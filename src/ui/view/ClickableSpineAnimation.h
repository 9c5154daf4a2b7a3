// A figure on a canvas that answers a touch.
#pragma once

#include "ui/view/SpineAnimationRandomRunner.h"

namespace game {

class ClickableSpineAnimation : public SpineAnimationRandomRunner {
public:
    AnimData clickAnimation;
    bool isVexelUI = false; // has to be set: nothing else can be touched so far

    static void describe(Describe<ClickableSpineAnimation>&);

protected:
    void onAssetLoaded() override;

private:
    void onClick();
};

}
