#include "app/login/SocialLoginCheck.h"

#include "app/login/Events.h"
#include "app/login/ModulesController.h"
#include "core/eventbus/GameEvents.h"
#include "core/i18n/Localization.h"
#include "data/entities/Resources.h"
#include "goods/claims/PlayerWallet.h"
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

// A log-out is an operation, too.
void SocialLoginCheck::login(bool isLogin) {
    auto network = D::i<ISocialNetworkService>();
    auto gold = PlayerWallet::of(Resources::goldResourceName);
    if (isLogin && network && network->isLogIn() && gold) {
        int before = gold->balance();
        if (PlayerWallet::giveOnce(Resources::goldResourceName, prize, claim)) {
            SocialLoginReward reward(Resources::goldResourceName, gold->balance() - before,
                                     GameAnalyticsConstants::getCurrentCart());
            notify(reward);
        }
    }
    updateLabel();
}

void SocialLoginCheck::updateLabel() {
    if (showLabel) showLabel->setActive(!PlayerWallet::wasGiven(claim));
    if (amount) amount->text = Text::format(words.empty() ? "+{0}" : Localization::get(words), prize);
}

}
