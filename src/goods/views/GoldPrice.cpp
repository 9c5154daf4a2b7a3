/*
 * Compares the number in the label with the player's gold in each frame, and trades colours only
 * when the answer changes.
 */
#include "goods/views/GoldPrice.h"

#include "data/entities/Resources.h"
#include "engine/base/Text.h"
#include "engine/ui/Label.h"
#include "engine/ui/Shadow.h"
#include "goods/claims/PlayerWallet.h"

namespace game {

DESCRIBE(GoldPrice) {
    d.base<Scriptlet>();
    d.field("letters", &GoldPrice::letters);
    d.field("rim", &GoldPrice::rim);
}

void GoldPrice::onStart() { gold_ = PlayerWallet::of(Resources::goldResourceName); }

void GoldPrice::onFrame() {
    auto label = node()->get<Label>();
    bool isTooMuch = gold_ && Text::parse<int>(label->text).value_or(0) > gold_->balance();
    if (std::exchange(isTooMuch_, isTooMuch) == isTooMuch) return;
    // Swapping keeps the label's own colours in letters and rim, so the next change brings them
    // back.
    std::swap(letters, label->colour);
    if (auto shadow = node()->get<Shadow>()) std::swap(rim, shadow->colour);
}

}
