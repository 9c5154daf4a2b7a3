// The actions that go with a line of a conversation; larger and wider screens may have others.
#pragma once

#include "dialogue/IsoActionSequence.h"

namespace game {

struct IsoActionSequenceSelector {
    struct ScreenOverrideSequence {
        float width = 16, height = 9; // the least ratio
        float screenSizeInches = 0;   // the least size
        std::vector<IsoActionSequence> actionSequences;

        float aspectRatio() const { return width / height; }
        static void describe(Describe<ScreenOverrideSequence>&);
    };
    std::vector<IsoActionSequence> defaultActionSequences;
    // Of those that fit, the last that outdoes the ones before.
    std::vector<ScreenOverrideSequence> overrideSequences;

    const std::vector<IsoActionSequence>& actualActionSequences() const; // for the screen of this device
    static void describe(Describe<IsoActionSequenceSelector>&);
};

}
