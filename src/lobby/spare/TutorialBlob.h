// What a lesson says, in a bubble. It tells its end once: by a tap or after some seconds.
#pragma once

#include "dialogue/spare/SubstitutionUILocalize.h"
#include "engine/ui/Button.h"

namespace game {

class TutorialBlob : public Scriptlet {
public:
    Ref<SubstitutionUILocalize> localize;
    Ref<SceneNode> blobContainer, tapToContinue, additionalDark; // may be missing
    Ref<Button> closeButton;                                     // likewise

    void init(const std::string& localizationKey, bool showAdditionalDark, Action<> callback,
              bool useBlobClick,
              float autoCloseDelay = 0); // in seconds; 0: never by itself
    void setActive(bool isActive);
    void onCloseButton();
    Ref<SceneNode> dark() const { return closeButton ? closeButton->node() : nullptr; }

    static void describe(Describe<TutorialBlob>&);

private:
    Steplet closeLater(float delay);

    Action<> callback_;
    Steplet closing_;
};

}
