/*
 * Steps in at StoryBot's points of decision. play() spoils a level or puts the phone away before
 * the base has its turn; the answering methods and goOn() try the costly way first and otherwise
 * fall back on the base. losses_ outlasts the single session, so a level that is tried again goes
 * on counting.
 */
#include "tools/runs/SpendingBot.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "engine/Engine.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "engine/ui/Button.h"
#include "goods/billing/PurchaseJournal.h"
#include "goods/billing/ToyStoreWindow.h"
#include "goods/claims/PlayerWallet.h"
#include "goods/products/RealCurrencyProductController.h"
#include "presentation/popups/LosePopup.h"

namespace game {

void SpendingBot::play() {
    auto session = S::di<FMInGameCycleController>();
    // Remembering the session in played_ makes this one decision per session, once a step was
    // made. Without it losses_ would rise with each frame.
    if (session && session != played_ && session->currentStep() > 0) {
        played_ = session;
        constexpr int oneOf = 3;
        auto& level = *session->currentLvl();
        // Level 6 is lost on purpose, level 7 is not, and && then leaves its count alone.
        if (level.calcLvlNumber() % oneOf == 0 && ++losses_[level.title()] <= LosePopup::lossesUntilSkip)
            session->goToLose();
    }
    constexpr int framesOnTheWhole = 3000;
    if (!fate_.range(0, framesOnTheWhole)) {
        double seconds = fate_.range(3., 3000.);
        Engine::putAway(seconds);
        // lastNews() takes this into account, so that the time away doesn't use up the bot's
        // patience.
        back_ = Time::real() + seconds;
    }
    StoryBot::play();
}

void SpendingBot::answerAfterLevel(const Popup& popup) {
    if (!PlayerWallet::hasLife())
        DateTimeProvider::setUtcNow(DateTimeProvider::utcNow() + std::chrono::hours(3)); // they grow back
    auto loss = dynamic_cast<const LosePopup*>(&popup);
    auto skip =
        loss && loss->productController->node()->isActiveInTree() ? loss->productController->node() : nullptr;
    if (skip) {
        ++skipped_;
        return press(skip);
    }
    auto retry = loss ? button("Retry") : nullptr;
    retry ? press(retry) : StoryBot::answerAfterLevel(popup);
}

void SpendingBot::answer(const Popup& popup) {
    if (!buy(popup)) StoryBot::answer(popup);
}

// Now and then it goes to the shop by itself.
void SpendingBot::goOn(const StoryTasks& tasks) {
    constexpr int betweenVisits = 7; // touches
    // Touches 7, 14 and so on go to the shop.
    ++touches_ % betweenVisits ? StoryBot::goOn(tasks) : press(button("Gold"));
}

static bool isBought(const std::string& product) {
    return std::ranges::any_of(D::i<PurchaseJournal>()->purchases(),
                               [&](auto& one) { return one.product == product; });
}

// Each thing once.
bool SpendingBot::buy(const Popup& popup) {
    // An open store window comes first: true keeps StoryBot::answer() from pressing the popup in
    // the same turn.
    if (auto store = Scenes::find<ToyStoreWindow>()) {
        press(store->node()->at("Slide/Sheet/BuyNow"));
        return true;
    }
    for (auto& seller : popup.node()->allInChildren<RealCurrencyProductController>()) {
        auto price = seller->node()->inChildren<Button>();
        if (!price || !price->isUsable() || !seller->isPurchaseAvailable()) continue;
        // Once all that is offered was bought, buy() returns false and StoryBot answers the popup,
        // which ends the visit.
        if (isBought(seller->product()->name())) continue;
        press(price->node());
        return true;
    }
    return false;
}

bool SpendingBot::report() const {
    auto journal = D::i<PurchaseJournal>();
    size_t bought = journal ? journal->purchases().size() : 0;
    std::printf("%d levels left behind, %d packs bought\n", skipped_, int(bought));
    return StoryBot::report();
}

}
