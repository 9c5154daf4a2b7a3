#include "tools/runs/SpendingBot.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Button.h"
#include "goods/billing/PurchaseJournal.h"
#include "goods/billing/ToyStoreWindow.h"
#include "goods/claims/PlayerWallet.h"
#include "goods/products/RealCurrencyProductController.h"
#include "presentation/popups/LosePopup.h"

namespace game {

void SpendingBot::play() {
    constexpr int oneOf = 3;
    auto session = S::di<FMInGameCycleController>();
    if (session && session != lost_ && session->currentStep() > 0 &&
        session->currentLvl()->calcLvlNumber() % oneOf == 0) {
        lost_ = session;
        session->goToLose();
    }
    StoryBot::play();
}

// They grow back.
void SpendingBot::waitForLife() {
    if (!PlayerWallet::hasLife())
        DateTimeProvider::setUtcNow(DateTimeProvider::utcNow() + std::chrono::hours(3));
}

void SpendingBot::goOn(const StoryTasks& tasks) {
    waitForLife();
    auto shop = std::exchange(hasBeenToShop_, true) ? nullptr : button("Gold");
    shop ? press(shop) : StoryBot::goOn(tasks);
}

void SpendingBot::answerAfterLevel(const Popup& popup) {
    waitForLife();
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

// Once each, with a second touch in case that the first was too early.
bool SpendingBot::buy(const Popup& popup) {
    if (auto store = Scenes::find<ToyStoreWindow>()) {
        press(store->node()->at("Slide/Sheet/BuyNow"));
        return true;
    }
    constexpr int mostTries = 2;
    for (auto& seller : popup.node()->allInChildren<RealCurrencyProductController>()) {
        auto price = seller->node()->get<Button>();
        if (!price || !price->isUsable() || !seller->isPurchaseAvailable()) continue;
        if (tries_[seller->product()->name()]++ >= mostTries) continue;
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
