// Stands on the island while a feast lasts; a tap opens the feast's window, if the player may take part.
#pragma once

#include "lobby/objects/BaseIsoFieldObject.h"

namespace game {

class FeastPalm : public BaseIsoFieldObject {
public:
    std::string eventName;

    bool isInteractableByClick() const override { return true; }
    bool isInteractableByHold() const override { return false; }
    void onReleaseShort() override;

    void onStart() override;
    static void describe(Describe<FeastPalm>&);
};

}
