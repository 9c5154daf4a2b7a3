/*
 * Compares the name in each frame and lays the sign out anew only when it has changed, as with
 * another language.
 */
#include "ui/view/TitleSign.h"

#include "core/i18n/Localization.h"
#include "engine/base/Text.h"

namespace game {

DESCRIBE(TitleSign) {
    d.base<Scriptlet>();
    d.field("board", &TitleSign::board);
    d.field("word", &TitleSign::word);
    d.field("last", &TitleSign::last);
    d.field("hanging", &TitleSign::hanging);
    d.field("margin", &TitleSign::margin);
}

void TitleSign::onFrame() {
    std::string name = Localization::get("game_name");
    if (name != name_) write(name);
}

void TitleSign::write(const std::string& name) {
    // Kept before the check for letters, so an empty name is handled once and leaves the old sign.
    name_ = name;
    auto letters = Text::letters(name);
    if (letters.empty()) return;
    word->text = Text::fromLetters(letters.substr(0, letters.size() - 1));
    last->text = Text::fromLetters(letters.substr(letters.size() - 1));
    // Widths 200 and 50 put the word at -25, the nail at 91, the last letter at 15 and make the
    // board 402 wide.
    float beginning = word->textSize().x, end = last->textSize().x, width = beginning + end;
    word->node()->setLocalPosition({-end / 2, word->node()->localPosition().y});
    hanging->setLocalPosition({width / 2 - end * 0.68f, hanging->localPosition().y});
    last->node()->setLocalPosition({end * 0.3f, last->node()->localPosition().y});
    board->setSizeDelta({width + 2 * margin, board->sizeDelta().y});
}

}
