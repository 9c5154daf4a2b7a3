/*
 * Shows one letter at a time on the postcard and counts them; both taps go through turn(), which
 * wraps around at either end.
 */
#include "dialogue/ui/screen/LettersPopup.h"

#include "dialogue/lines/ITypewriterEffect.h"
#include "engine/base/Text.h"

namespace game {

DESCRIBE(LettersPopup) {
    d.base<VexelUIPopup>();
    d.field("postcard", &LettersPopup::postcard);
    d.field("count", &LettersPopup::count);
    d.call("onNext", &LettersPopup::onNext);
    d.call("onPrevious", &LettersPopup::onPrevious);
}

void LettersPopup::onCreate() {
    VexelUIPopup::onCreate();
    letters_ = StoryLetter::all();
    turn(0);
}

void LettersPopup::turn(int step) {
    if (letters_.empty()) return;
    int all = int(letters_.size());
    // Adding the count keeps the sum from falling below zero: of 12 letters, one step back from 0
    // gives 11 % 12 = 11.
    shown_ = (shown_ + step + all) % all;
    auto& letter = letters_[size_t(shown_)];
    if (auto text = postcard->take(letter.picture)) {
        text->text = PostcardView::written(letter.text);
        text->node()->get<ITypewriterEffect>()->stop();
    }
    count->text = Text::format("{0} / {1}", shown_ + 1, all);
}

}
