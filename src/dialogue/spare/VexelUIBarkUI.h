// The bubble that somebody has of their own, on a panel below their node, for single remarks.
#pragma once

#include "dialogue/lines/IBarkUI.h"
#include "dialogue/spare/AnimatedControls.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace game {

class VexelUIBarkUI : public Scriptlet, public AnimatedControls, public virtual IBarkUI {
public:
    enum class BarkTextDisplaySetting { SameAsDialogueManager, Show, Hide };

    Ref<Label> barkText, nameText;
    BarkTextDisplaySetting textDisplaySetting = BarkTextDisplaySetting::SameAsDialogueManager;
    bool includeName = false;
    float duration = 4; // seconds
    bool waitUntilSequenceEnds = false, waitForContinueButton = false;

    void bark(std::shared_ptr<Subtitle> subtitle) override;
    bool isPlaying() const override;
    void hide();
    void onBarkEnd(); // the remark's sequence is through
    void onContinue() { hide(); }

    void onCreate() override;
    static void describe(Describe<VexelUIBarkUI>&);

private:
    double doneTime_ = 0; // of the DialogueTime
};

}
