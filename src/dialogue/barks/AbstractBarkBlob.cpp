/*
 * Shows a line in a bubble and counts down the time it takes to read. show() prepares the bubble,
 * sets the clock and switches the node on; onFrame() then runs the clock down and reports the end
 * through the callback. The bubble doesn't hide itself at that point. Subclasses fill in the look
 * and the place through the setup hooks.
 */
#include "dialogue/barks/AbstractBarkBlob.h"

#include "engine/base/Text.h"
#include "engine/scene/Time.h"

namespace game {

DESCRIBE(AbstractBarkBlob) {
    d.base<Scriptlet>();
    d.field("maximalLineLength", &AbstractBarkBlob::maximalLineLength);
}

void AbstractBarkBlob::show(std::shared_ptr<Subtitle> subtitle, Action<> onBlobTimeOut) {
    // Stored before the hooks run, so that they can read subtitle(). It must not be null, as its
    // text is needed below.
    subtitle_ = std::move(subtitle);
    onBlobTimeOut_ = std::move(onBlobTimeOut);
    setupBlob();
    setupFollowTarget();
    float textSpeed = subtitle_->dialogueEntry ? subtitle_->dialogueEntry->textSpeed() : 1;
    // The time of the appearing animation is added, so that it doesn't cut into the reading time.
    secondsRemain_ = appearAnimDuration() + displayTime(subtitle_->formattedText.text, textSpeed);
    node()->setActive(true);
}

void AbstractBarkBlob::onFrame() {
    secondsRemain_ -= Time::delta();
    // The callback is taken out before it is called, so it is used once, and it may call show()
    // again without its successor being wiped.
    if (secondsRemain_ <= 0) std::exchange(onBlobTimeOut_, {})();
}

double AbstractBarkBlob::displayTime(const std::string& text, float textSpeed) {
    size_t letters = Text::letters(text).size();
    // At speed 1, 10 letters take 2 seconds, 30 take 3 and 100 take 9. A higher textSpeed
    // lengthens the time.
    return textSpeed * double(letters) * (letters < 20 ? 0.2 : letters < 50 ? 0.1 : 0.09);
}

// Line breaks already in the text are kept. With a limit of 10, "hello big world" becomes "hello
// big" and "world".
std::string AbstractBarkBlob::wrap(const std::string& text, int maximalLineLength) {
    std::vector<std::string> lines;
    for (auto& line : Text::split(text, "\n")) {
        lines.push_back(line);
        if (int(Text::letters(line).size()) <= maximalLineLength) continue;
        lines.back().clear();
        int length = 0;
        for (auto& word : Text::split(line, " ")) {
            // Each word counts one more for its space, so hello and big make 6 + 4 = 10 and still
            // fit.
            int letters = int(Text::letters(word).size()) + 1;
            // A word longer than the limit stays whole on its own line; the check of length keeps
            // an empty line from appearing before it.
            if (length + letters > maximalLineLength && length > 0) {
                lines.emplace_back();
                length = 0;
            }
            length += letters;
            lines.back() += (lines.back().empty() ? "" : " ") + word;
        }
    }
    return Text::join(lines, "\n");
}

}
