// The letters of the story, one after the other. A tap turns to the next one, and at the last one back to the first.
#pragma once

#include "dialogue/ui/screen/PostcardView.h"
#include "dialogue/ui/screen/StoryLetters.h"
#include "engine/ui/Label.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

class LettersPopup : public VexelUIPopup {
public:
    Ref<PostcardView> postcard;
    Ref<Label> count; // "3 / 12"

    void onNext() { turn(1); }
    void onPrevious() { turn(-1); }

    void onCreate() override;
    static void describe(Describe<LettersPopup>&);

private:
    void turn(int step);

    std::vector<StoryLetter> letters_;
    int shown_ = 0;
};

}
