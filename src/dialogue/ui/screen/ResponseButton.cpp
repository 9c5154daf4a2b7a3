/*
 * Shows one answer with its colour and price and passes a tap on to its target. The menu fills it
 * with the response, setPrice and setFormattedText, and reset() empties it before the next
 * question. onClick turns early taps away, then asks for gold if goldToAskFor_ is set, and sends
 * the response only when nothing is left to ask.
 */
#include "dialogue/ui/screen/ResponseButton.h"

#include "core/i18n/Localization.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "engine/ui/UiRect.h"

namespace game {

DESCRIBE(ResponseButton) {
    d.base<Scriptlet>();
    d.field("button", &ResponseButton::button);
    d.field("label", &ResponseButton::label);
    d.field("priceContainer", &ResponseButton::priceContainer);
    d.field("priceText", &ResponseButton::priceText);
    d.field("defaultColor", &ResponseButton::defaultColor);
    d.field("tooExpensiveColor", &ResponseButton::tooExpensiveColor);
    d.field("setButtonColor", &ResponseButton::setButtonColor);
    d.field("setLabelColor", &ResponseButton::setLabelColor);
    d.field("roomForPrice", &ResponseButton::roomForPrice);
    d.call("OnClick", &ResponseButton::onClick);
}

void ResponseButton::onEnable() { shownAt_ = Time::unscaled(); }

void ResponseButton::setText(const std::string& text) {
    if (!label) return Log::error("Parlivo: No UILabel is unassigned on " + node()->name);
    label->text = text;
}

void ResponseButton::setClickable(bool value) {
    if (button) button->interactable = value;
}

void ResponseButton::reset() {
    setText("");
    setClickable(false);
    visible = false;
    response = nullptr;
    setColor(defaultColor);
    setPrice(0, false);
}

void ResponseButton::setFormattedText(const FormattedText& text) {
    setText(text.text);
    // The first emphasis colours the whole answer; further ones are ignored.
    setColor(text.emphases.empty() ? defaultColor : text.emphases[0].color);
}

void ResponseButton::setPrice(int price, bool isTooExpensive) {
    // An answer that is too expensive does not ask for its gold: a tap on it goes straight to the
    // target.
    goldToAskFor_ = isTooExpensive ? 0 : price;
    if (priceText) {
        priceText->text = price > 0 ? std::to_string(price) : "";
        priceText->colour = isTooExpensive ? tooExpensiveColor : Colour();
        priceText->node()->setActive(price > 0);
    }
    if (priceContainer) priceContainer->setActive(price > 0);
    auto area = label ? label->node()->get<UiRect>() : nullptr;
    if (!area) return;
    // Kept from the first call, before a price has moved the corner. Every later call counts from
    // it, so the room is not taken twice: with a corner at -10 and 80 for the price, x is -90 with
    // a price and -10 without.
    if (!labelCorner_) labelCorner_ = area->offsetMax();
    area->setOffsetMax(*labelCorner_ - Vec2(price > 0 ? roomForPrice : 0, 0));
}

void ResponseButton::setColor(const Colour& color) {
    if (!button)
        Log::warning("Parlivo: No Button is assigned to " + node()->name);
    else if (setButtonColor)
        button->colours.normal = color;
    if (!label)
        Log::warning("Parlivo: No Text is assigned to " + node()->name);
    else if (setLabelColor)
        label->colour = color;
}

void ResponseButton::onClick() {
    if (!clickable() || !target || Time::unscaled() - shownAt_ < restOfAnswer) return;
    // The exchange empties the amount, so the next tap gets past this question. The rest begins
    // anew as well, and a quick double tap cannot pay.
    if (int gold = std::exchange(goldToAskFor_, 0)) {
        shownAt_ = Time::unscaled();
        setText(Text::format(Localization::get("pay_for_answer"), gold));
        Tween::scale(node(), 1, 0.3).from(0.94f).ease(Ease::OutBack).realTime();
        return;
    }
    target->send("OnClick", response, Receiver::Required);
}

}
