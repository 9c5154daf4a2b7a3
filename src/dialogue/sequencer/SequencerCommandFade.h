// "Fade(out,1)": the screen goes black, or takes the colour that is given; "Fade(in,1)": and comes back.
#pragma once

#include "dialogue/sequencer/TransitionCommand.h"
#include "engine/ui/Image.h"

namespace game {

class SequencerCommandFade : public TransitionCommand {
public:
    void onDestroy() override;
    static void describe(Describe<SequencerCommandFade>&);

protected:
    void play(const Value&) override;
    void show(float share) override;

private:
    Ref<Image> fader_;
};

}
