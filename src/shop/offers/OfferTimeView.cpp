/*
 * Puts the time left into a sentence on each frame and fits the frame around it.
 */
#include "shop/offers/OfferTimeView.h"

#include "core/i18n/Localization.h"
#include "engine/base/Text.h"
#include "shop/offers/OfferTimer.h"

namespace game {

DESCRIBE(OfferTimeView) {
    d.base<TimerView>();
    d.field("frame", &OfferTimeView::frame);
}

std::string OfferTimeView::sentence(double seconds) {
    return Text::format(Localization::get("offer_time"), OfferTimer::format(seconds));
}

void OfferTimeView::onFrame() {
    constexpr float clock = 66; // and the room at both ends
    if (timer()) setLabelText(sentence(timer()->timeToStop()));
    // Comes after the text is set, as the width follows the words. It runs without a timer too.
    if (frame) frame->setSizeDelta({label->textSize().x + clock, frame->sizeDelta().y});
}

}
