/*
 * Draws a price as a row of stars, full ones first, and offers to play for those missing.
 * objectiveInit() builds the row and the texts, and onPlay() asks again what comes next before it
 * starts anything.
 */
#include "quests/questlog/NotEnoughStarsPopup.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Text.h"
#include "goods/claims/PlayerWallet.h"
#include "lobby/ports/IPlayButton.h"

namespace game {

DESCRIBE(NotEnoughStarsPopup) {
    d.base<VexelUIPopup>();
    d.field("title", &NotEnoughStarsPopup::title);
    d.field("levelTitle", &NotEnoughStarsPopup::levelTitle);
    d.field("star", &NotEnoughStarsPopup::star);
    d.field("missingStar", &NotEnoughStarsPopup::missingStar);
    d.call("OnPlay", &NotEnoughStarsPopup::onPlay);
}

void NotEnoughStarsPopup::objectiveInit(const PopupArguments& arguments) {
    auto stars = PlayerWallet::of(PlayerWallet::starResource);
    // A surplus is cut to the price, so the missing number never falls below zero. Price 3 with a
    // balance of 1 gives one full star, two empty ones and the text for 2; without arguments the
    // price is 1.
    int price = arguments.empty() ? 1 : arguments[0].as<int>(),
        have = std::min(stars ? stars->balance() : 0, price);
    for (int i = 0; i < price; ++i) {
        auto& original = i < have ? star : missingStar;
        instantiate(original, original->parent())->setActive(true);
    }
    int missing = price - have;
    title->text = missing == 1 ? Localization::get("one_star_short")
                               : Text::format(Localization::get("stars_short", missing), missing);
    std::string next = IPlayButton::whatComesNext();
    levelTitle->text = next.empty() ? Localization::get("good") : next;
}

void NotEnoughStarsPopup::onPlay() {
    closePopup();
    // With nothing left to play, the button only closes the popup.
    if (!IPlayButton::whatComesNext().empty()) S::di<IPlayButton>()->hardClick();
}

}
