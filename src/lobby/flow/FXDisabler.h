// Whether the lobby's decorations may move.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class FXDisabler : public Scriptlet {
public:
    bool isShowAnim() const { return isShowAnim_; }

    void onCreate() override;
    static void describe(Describe<FXDisabler>&);

private:
    // Not described as a field and without a setter here, so it keeps this value.
    bool isShowAnim_ = true;
};

}
