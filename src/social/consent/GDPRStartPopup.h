// Asks for the player's consent. It can't be closed in another way.
#pragma once

#include "core/json/JSONNode.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

class GDPRStartPopup : public VexelUIPopup {
public:
    Ref<SceneNode> acceptButtonActive, acceptButtonUnActive; // two looks of one button
    Ref<Label> titleLabel, titleLabel2, mainLabel, playButtonActiveLabel, playButtonUnActiveLabel,
        touButtonLabel, ppButtonLabel;
    Ref<Toggle> checkBox; // seen when the words ask for it; then the button follows it

    // Words that take the place of the game's own, a JSON text: by "titleText", "mainText", "buttonPlayText",
    // "buttonTOUText" and "buttonPPText" a text for each language code; with "showCheckBox" there is one. Anything else
    // changes nothing.
    void init(const std::string& answer);

    void termsOfUseClick();
    void privacyPolice();
    void acceptButtonClick();

    void onCreate() override;
    static void describe(Describe<GDPRStartPopup>&);

protected:
    bool isReadyToClose(bool isOpenNewPopup, bool isCloseButton) override;

private:
    static void write(const JSONNode& texts, const std::vector<Ref<Label>>& labels);
    void showButton();

    bool hasCheckBox_ = false;
};

}
