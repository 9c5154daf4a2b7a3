// The button that leads to what comes next: a level, or what there is once all are won. S::di finds it. Buttons of windows that
// lead there, too, say the same, and press it.
#pragma once

#include "core/i18n/Localization.h"
#include "core/registry/SceneComponentProvider.h"

namespace game {

class IPlayButton {
public:
    virtual ~IPlayButton() = default;
    virtual void hardClick() = 0;   // as a tap, also while a popup is open
    virtual void updateLevel() = 0; // shows the next one
    // Empty: nothing is left to play.
    virtual std::string nextStep() const { return Localization::get("play"); }

    // What the one of this scene says.
    static std::string whatComesNext() {
        auto button = S::di<IPlayButton>();
        return button ? button->nextStep() : "";
    }
};

}
