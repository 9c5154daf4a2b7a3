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

    // Nothing is lost of a level in which no move was made. One that has begun costs no life while lives are endless.
    void setup(std::shared_ptr<LvlModel> level, bool isBegun, bool costsLife);
    bool isContinueRequest() const { return isContinueRequest_; }

    void onPlayButton();
    void onExitButton();
    void quitApp();

    static void describe(Describe<PreExitPopup>&);

private:
    void close(bool isLeaving);

    std::shared_ptr<LvlModel> level_;
    bool isContinueRequest_ = true, isBegun_ = false;
};

}
