// The panel in which the player chooses how a thing looks. Without one nothing opens.
#pragma once

#include "core/game.h"
#include "engine/base/Action.h"
#include "engine/base/Easing.h"

namespace game {

// How new looks appear, in seconds.
struct AppearanceTimings {
    float alphaTime = 0.35f, tweenTime = 0.6f,
          scaleTime = 0.25f;               // of a fall: fading in, dropping, the squash
    float startPositionVerticalOffset = 5; // from where it falls
    Ease isoStateEase = Ease::InQuad, isoStateScaleEase = Ease::OutSine;
    float alphaAppearDuration = 0.7f;
    Ease alphaAppearCurve = Ease::InOutSine;
    float dependableAlphaDuration = 0.5f; // of things that make room for another one
};

// How the panel is opened; several are added up.
struct ImageSelectionFlags {
    enum : int {
        none = 0,          // by the player: a new look costs gold and is there at once
        isSequence = 1,    // by the story: it can't be declined
        freeSelection = 2, // nothing is to be paid
        build = 4,         // the chosen look is built over time
        showTutorial = 8,
    };
};

class IImageSelectUI {
public:
    virtual ~IImageSelectUI() = default;
    virtual bool isActive() const = 0;
    // Calls back once the panel is gone, or at once when there is no such thing.
    virtual void show(const std::string& objectName, int flags, Action<> onClosed) = 0;
};

}
