/*
 * Keeps a button in step with the log-in, the player's level and the letters. A loop started on
 * enabling sets its visibility, badge, caption and number every half second. The count of waiting
 * lives also steers a tap: with none it asks friends, otherwise it opens the letters.
 */
#include "social/island/AskFriendsButton.h"

#include "core/i18n/Localization.h"
#include "core/ports/ISocialNetworkService.h"
#include "core/registry/ComponentProvider.h"
#include "social/friends/PlayerLevel.h"
#include "social/letters/SocialRequestController.h"
#include "social/windows/FriendsPopup.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(AskFriendsButton) {
    d.base<AskForLivesButton>();
    d.field("fromLevel", &AskFriendsButton::fromLevel);
    d.field("button", &AskFriendsButton::button);
    d.field("badge", &AskFriendsButton::badge);
    d.field("caption", &AskFriendsButton::caption);
    d.field("count", &AskFriendsButton::count);
}

static size_t waitingLives() {
    auto letters = D::i<SocialRequestController>();
    return letters ? letters->getIncomingByType("send_life").size() : 0;
}

void AskFriendsButton::onEnable() { startSteplet(watch()); }

Steplet AskFriendsButton::watch() {
    auto letters = D::i<SocialRequestController>();
    for (int halves = 0;; ++halves) {
        auto social = D::i<ISocialNetworkService>();
        bool isShown = letters && social && (social->isLogIn() || PlayerLevel::now() >= fromLevel);
        button->setActive(isShown);
        // Twenty seconds are 40 rounds of half a second, so the letters are refreshed in rounds 0,
        // 40, 80 and so on, provided the button is shown in that round.
        if (isShown && halves % int(lookAgain * 2) == 0) letters->refresh();
        badge->setActive(waitingLives() > 0);
        caption->text = Localization::get(waitingLives() > 0 ? "letters" : "ask_friends");
        // Stops at 99 to keep the number to two digits: 130 waiting lives read 99.
        count->text = std::to_string(std::min<size_t>(99, waitingLives()));
        co_yield RealSeconds{0.5};
    }
}

void AskFriendsButton::click() {
    if (!waitingLives()) return AskForLivesButton::click();
    D::i<IPopupManager>()->openPopup(FriendsPopup::blueprintName, {.opened = FriendsPopup::letters()});
}

}
