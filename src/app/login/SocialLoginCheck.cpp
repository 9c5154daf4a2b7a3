/*
 * Gives the prize once a log-in has worked, and keeps the label in step with whether the claim was
 * made. Each instance waits for ModulesController, then hears the end of every session operation.
 * All of them share one claim, and the result of giveOnce decides which of them announces the
 * reward and plays the animation.
 */
#include "app/login/SocialLoginCheck.h"

#include "app/login/Events.h"
#include "app/login/ModulesController.h"
#include "core/eventbus/GameEvents.h"
#include "core/i18n/Localization.h"
#include "data/entities/Resources.h"
#include "engine/assets/Assets.h"
#include "goods/claims/PlayerWallet.h"
#include "goods/views/FlyingRewardAnimation.h"
#include "ui/popups/IPopupManager.h"
#include "ui/widgets/GameAnalyticsConstants.h"

namespace game {

DESCRIBE(SocialLoginCheck) {
    d.base<Scriptlet>();
    d.field("prize", &SocialLoginCheck::prize);
    d.field("showLabel", &SocialLoginCheck::showLabel);
    d.field("amount", &SocialLoginCheck::amount);
    d.field("words", &SocialLoginCheck::words);
}

Steplet SocialLoginCheck::await() {
    while (!D::i<ModulesController>()) co_yield nullptr; // it comes after the lobby
    listen(D::i<ModulesController>()->sessionOperationCompleted, {this, &SocialLoginCheck::login});
}

// From the middle of the screen: the window in which the player has connected is gone.
static void showGift() {
    auto screen = D::i<IPopupParentProvider>();
    if (!screen) return;
    auto coins = instantiate(Assets::load<SceneNode>("friends/LoginGift"), screen->popupParent());
    FlyingRewardAnimation::create(FlyingRewardAnimation::picturesIn(coins))->play();
}

// A log-out is an operation, too.
void SocialLoginCheck::login(bool isLogin) {
    auto network = D::i<ISocialNetworkService>();
    auto gold = PlayerWallet::of(Resources::goldResourceName);
    // isLogin only says that the operation has worked, so after a log-out it is isLogIn() that
    // stops the gift.
    if (isLogin && network && network->isLogIn() && gold) {
        // Read before the gift, because the reward reports by how much the balance has grown: from
        // 120 to 170 it is 50.
        int before = gold->balance();
        if (PlayerWallet::giveOnce(Resources::goldResourceName, prize, claim)) {
            SocialLoginReward reward(Resources::goldResourceName, gold->balance() - before,
                                     GameAnalyticsConstants::getCurrentCart());
            notify(reward);
            showGift();
        }
    }
    // Outside the condition, since another instance may have made the claim: giveOnce then fails
    // here, but this label has to go as well.
    updateLabel();
}

void SocialLoginCheck::updateLabel() {
    if (showLabel) showLabel->setActive(!PlayerWallet::wasGiven(claim));
    if (amount) amount->text = Text::format(words.empty() ? "+{0}" : Localization::get(words), prize);
}

}
