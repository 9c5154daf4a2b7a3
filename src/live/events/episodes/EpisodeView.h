// One episode in the window of a feast: a boot with three lamps, or a pumpkin with eyes, nose and mouth. Its state is a
// number: so many lights are on; one more, and it is full.
#pragma once

#include "core/game.h"
#include "engine/base/Steplet.h"
#include "engine/scene/Scriptlet.h"
#include "ui/view/OnOffObjects.h"

namespace game {

class EpisodeView : public Scriptlet {
public:
    std::vector<Ref<SceneNode>> lights; // each as it is when it's on
    std::vector<Ref<SceneNode>> smokes; // where a light went out; one may serve for all
    Ref<SceneNode> body;                // jumps when it is full
    Ref<SceneNode> filling;             // grows out of it then, and stays
    Ref<SceneNode> rays;                // behind the one that is played
    std::string lightSound = "lamp", outSound = "lamps_out", fullSound = "boot_filled";

    int full() const { return int(lights.size()) + 1; }
    void show(int state, bool isPlayed);
    int state() const { return state_; }
    // The player sees how it gets there, one light after the other.
    Steplet change(int state);

    void onFrame() override;
    static void describe(Describe<EpisodeView>&);

private:
    void putOut(size_t light);
    Steplet fill();

    int state_ = 0;
};

}
