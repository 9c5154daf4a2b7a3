// Whether to leave the level. Who leaves one that other mechanics count hears first, once, what would be lost with it.
#pragma once

#include "engine/ui/Label.h"
#include "models/catalogue/LvlModel.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

class PreExitPopup : public VexelUIPopup {
public:
    Ref<Label> message, lost; // what leaving costs, in words and as a number of lives
    Ref<SceneNode> hardLvlShema;

    // Nothing is lost of a level in which no move was made.
    void setup(std::shared_ptr<LvlModel> level, bool isBegun, bool costsLife);
    bool isContinueRequest() const { return isContinueRequest_; }

    void onPlayButton();
    void onExitButton();
    void exit(); // without a further word
    void quitApp();
    void onCloseButton() override;

    static void describe(Describe<PreExitPopup>&);

private:
    bool warn(); // whether somebody has something to say

    std::shared_ptr<LvlModel> level_;
    Ref<Popup> infoPopup_;
    bool isContinueRequest_ = true, isBegun_ = false, infoShown_ = false;
};

}
