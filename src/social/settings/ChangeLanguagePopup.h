// The languages that the game has texts for. Its blueprint has a LanguageButton for each that there may be.
#pragma once

#include "ui/popups/VexelUIPopup.h"

namespace game {

class ChangeLanguagePopup : public VexelUIPopup {
public:
    Ref<SceneNode> languages;

    void onCreate() override;
    static void describe(Describe<ChangeLanguagePopup>&);

private:
    void remember();
};

}
