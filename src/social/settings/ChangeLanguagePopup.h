#pragma once

#include "ui/popups/VexelUIPopup.h"

namespace game {

// The languages that the game has texts for. Its blueprint has a LanguageButton for each that there may be.
class ChangeLanguagePopup : public VexelUIPopup {
public:
    Ref<SceneNode> languages;

    void onCreate() override;
    void onDestroy() override;
    static void describe(Describe<ChangeLanguagePopup>&);

private:
    void remember();
};

}
