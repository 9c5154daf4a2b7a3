/*
 * Keeps one postcard on show and hands out its label for typing. take() must come before
 * written(), because the format that written() fills is read from the label of the card.
 */
#include "story/dialogue/ui/screen/PostcardView.h"

#include "engine/assets/Assets.h"
#include "engine/base/Text.h"
#include "story/dialogue/ui/text/TransparentTypewriterEffect.h"

namespace game {

DESCRIBE(PostcardView) {
    d.base<Scriptlet>();
    d.field("charPerSecond", &PostcardView::charPerSecond);
}

Ref<Label> PostcardView::take(const std::string& picture) {
    // The name set below marks which picture is up, so asking for it again keeps the card and its
    // text.
    if (card_ && card_->name == picture) return text_;
    if (card_) destroyNow(card_);
    auto blueprint = Assets::load<SceneNode>("story/postcards/" + picture);
    if (!blueprint) return text_ = nullptr;
    card_ = instantiate(blueprint, node());
    card_->name = picture;
    text_ = card_->child("Text")->get<Label>();
    // The label is emptied as its format is taken, so that a raw "{0}" isn't seen before the text
    // comes.
    format_ = std::exchange(text_->text, {});
    text_->node()->add<TransparentTypewriterEffect>()->charPerSecond = charPerSecond;
    return text_;
}

std::string PostcardView::written(const std::string& text) const {
    return Text::replace(format_, "{0}", text);
}

}
