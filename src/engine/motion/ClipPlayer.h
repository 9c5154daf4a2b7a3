// Plays clips by name, without states. Events, values and clocks are as with an Animator; a clip that ends or is
// stopped leaves the values where they are. It stops when its node is switched off.
#pragma once

#include "engine/motion/Playhead.h"
#include "engine/scene/Scriptlet.h"

namespace engine {

class ClipFields;
class Pose;

class ClipPlayer : public Scriptlet {
public:
    std::vector<Ref<Clip>> clips;
    bool realTime = false;

    // From the beginning. Without a name: the first clip; false with a warning when there is none of the name.
    bool play(std::string_view name = {});
    bool crossFade(std::string_view name) { return play(name); } // changes at once
    void stop();
    bool isPlaying() const;
    Ref<Clip> clip(std::string_view name = {}) const;

    void onMotion() override;
    static void describe(Describe<ClipPlayer>&);

protected:
    void onNodeChange(NodeChange change) override;

private:
    double clock() const;

    Ref<Clip> playing_;
    Playhead head_;
    int turns_ = 0; // plays and stops
    std::shared_ptr<ClipFields> fields_;
    std::shared_ptr<Pose> pose_;
};

}
