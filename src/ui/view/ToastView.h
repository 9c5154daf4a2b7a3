// Shows short notices to the player, newer ones above older ones. The layout of its node places them at the lower edge.
#pragma once

#include "core/ports/Toast.h"
#include "engine/scene/SceneNode.h"

namespace game {

class ToastView : public Scriptlet {
public:
    Ref<SceneNode> box;   // copied for each notice; its label takes the text
    float talkHeight = 0; // while people talk they stand above the panel

    void onFrame() override;
    static void describe(Describe<ToastView>&);

private:
    struct Notice {
        Toast::ToastLog log;
        double end; // in unscaled time
        Ref<SceneNode> box;
    };
    std::vector<Notice> notices_;
};

}
