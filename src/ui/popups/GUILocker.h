// A sheet over the screen that takes all touches while somebody holds it.
#pragma once

#include "core/game.h"
#include "engine/base/Lock.h"
#include "engine/scene/SceneNode.h"

namespace game {

class GUILocker : public Scriptlet {
public:
    float fadeTime = 0; // seconds

    [[nodiscard]] Lock show() { return holders_.lock(); }
    bool isShowed() const { return holders_.isLocked(); }

    void onCreate() override;
    static void describe(Describe<GUILocker>&);

private:
    void follow(bool isLocked);
    void onFaded();

    Lockable holders_;
};

}
