/*
 * Puts the named postcard under its node in place of the one before, hands out its label, and can
 * set a letter's signature on a line of its own.
 */
#include "dialogue/ui/screen/PostcardView.h"

#include "dialogue/ui/text/TransparentTypewriterEffect.h"
#include "engine/assets/Assets.h"
#include "engine/base/Text.h"

namespace game {

DESCRIBE(PostcardView) {
    d.base<Scriptlet>();
    d.field("charPerSecond", &PostcardView::charPerSecond);
}

Ref<Label> PostcardView::take(const std::string& picture) {
    // The same picture again keeps its card, and the label does not get a second typewriter.
    if (card_ && card_->name == picture) return text_;
    if (card_) destroyNow(card_);
    auto blueprint = Assets::load<SceneNode>(folder + picture);
    if (!blueprint) return text_ = nullptr;
    card_ = instantiate(blueprint, node());
    card_->name = picture;
    text_ = card_->child("Text")->get<Label>();
    text_->node()->add<TransparentTypewriterEffect>()->charPerSecond = charPerSecond;
    return text_;
}

// "She can't swim. Nora, 8": a few words behind the last sentence, without a mark at their end.
std::string PostcardView::written(const std::string& text) {
    constexpr size_t longest = 4; // words
    size_t end = text.find_last_of(".?!");
    if (end == text.npos || end + 2 >= text.size() || text[end + 1] != ' ') return text;
    std::string signature = text.substr(end + 2);
    // "Nora, 8" has two words and gets its own line; five words or more count as text and stay
    // where they are.
    return Text::split(signature, " ").size() > longest ? text : text.substr(0, end + 1) + "\n" + signature;
}

}
