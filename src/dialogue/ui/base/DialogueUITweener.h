// Sits on a part of a conversation's screen and lets it appear and disappear; see DialogueUIControls.
#pragma once

#include "core/game.h"
#include "engine/base/Action.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class DialogueUITweener : public Scriptlet {
public:
    static constexpr float ownDuration = std::numeric_limits<float>::quiet_NaN();

    bool ignoreTimeScale = true;
    // Frames before it moves. What is hidden and shown again meanwhile stands still, as between two lines.
    int forwardFrameDelay = 0, backwardFrameDelay = 0;

    virtual bool isPlaying() const = 0;
    // A later call takes over, also the callback.
    virtual void playForward(Action<> onComplete = {}, float overrideDuration = ownDuration) = 0;
    virtual void playBackward(Action<> onComplete = {}, float overrideDuration = ownDuration) = 0;
    virtual float secondsToAppear() const { return 0; } // from now on

    static void describe(Describe<DialogueUITweener>&);
};

}
