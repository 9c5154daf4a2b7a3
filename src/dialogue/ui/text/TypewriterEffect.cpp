/*
 * Plans once, in play(), at which second each letter appears, and then looks up in each frame how
 * many are due, so that uneven frames don't shift the rhythm. While it plays the label holds a
 * partial text; the full one waits in original_ until stop() puts it back and raises
 * onTypeFinished.
 */
#include "dialogue/ui/text/TypewriterEffect.h"

#include "dialogue/lines/DialogueTime.h"
#include "dialogue/ui/text/StringExt.h"
#include "engine/base/Text.h"
#include "engine/scene/Time.h"

namespace game {

DESCRIBE(TypewriterEffect) {
    d.base<Scriptlet>().implements<ITypewriterEffect>();
    d.field("restAtComma", &TypewriterEffect::restAtComma);
    d.field("restAtEnd", &TypewriterEffect::restAtEnd);
}

void TypewriterEffect::onCreate() { control_ = node()->get<Label>(); }

void TypewriterEffect::play() {
    if (!control_) return;
    // Without this a second play() during the first would take the half-shown text for the whole.
    if (isPlaying_) control_->text = original_;
    original_ = control_->text;
    plan();
    isPlaying_ = true;
    isPaused_ = false;
    time_ = 0;
    // At a speed of 0 all times are 0, and stop() shows the whole text at once.
    if (times_.empty() || times_.back() <= 0) return stop();
    show(0);
}

void TypewriterEffect::plan() {
    std::u32string letters = Text::letters(StringExt::withoutTags(original_));
    float step = lettersPerSecond() > 0 ? 1 / lettersPerSecond() : 0, time = 0;
    times_.clear();
    for (size_t i = 0; i < letters.size(); i++) {
        // The time is noted before the rest is added, so a rest delays the next letter: at 10
        // letters a second and restAtComma 0.5, "a, b" appears at 0.1, 0.2, 0.8 and 0.9.
        times_.push_back(time += step);
        bool isBeforeBlank = i + 1 < letters.size() && (letters[i + 1] == ' ' || letters[i + 1] == '\n');
        if (!isBeforeBlank || step == 0) continue;
        if (std::u32string_view(U",;:\u2013\u2014").find(letters[i]) != std::u32string_view::npos)
            time += restAtComma;
        if (std::u32string_view(U".!?\u2026").find(letters[i]) != std::u32string_view::npos)
            time += restAtEnd;
    }
}

void TypewriterEffect::stop() {
    // Makes the event come once for each run, even when onDisable() follows the natural end.
    if (!std::exchange(isPlaying_, false)) return;
    isPaused_ = false;
    startDelay_ = 0;
    if (control_) control_->text = std::exchange(original_, {});
    onTypeFinished.raise();
}

void TypewriterEffect::show(int letters) {
    letters_ = letters;
    control_->text = time_ < startDelay_ ? "" : compose(original_, letters);
}

bool TypewriterEffect::isWriting() const {
    if (!isPlaying_ || isPaused_ || time_ < startDelay_) return false;
    // In a rest the next letter is further away than a letter takes.
    return times_[letters_] - (time_ - startDelay_) <= 1.5f / lettersPerSecond();
}

void TypewriterEffect::onFrame() {
    if (!isPlaying_ || isPaused_ || DialogueTime::isPaused()) return;
    bool hasBegun = time_ >= startDelay_;
    time_ += Time::delta();
    if (time_ < startDelay_) return;
    // Counts the times that have been reached. A full count leads to stop(), so letters_ stays
    // below times_.size() during play, as isWriting() needs for its index.
    int letters = int(std::ranges::upper_bound(times_, float(time_ - startDelay_)) - times_.begin());
    if (letters == int(times_.size())) return stop();
    if (letters != letters_ || !hasBegun) show(letters);
}

}
