#include "live/events/piggybank/PiggyBankProgressPopup.h"

#include "core/i18n/Localization.h"
#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "engine/ui/UiRect.h"
#include "goods/views/FlyingRewardDestinationsContainer.h"
#include "live/events/piggybank/CoinCount.h"
#include "ui/sound/AudioManager.h"
#include "ui/view/NumberText.h"

namespace game {

DESCRIBE(PiggyBankProgressPopup) {
    using P = PiggyBankProgressPopup;
    d.base<SinglePlayerEventMainPopup>();
    d.field("isOffer", &P::isOffer);
    d.field("safesView", &P::safesView);
    d.field("shards", &P::shards);
    d.field("blobCounter", &P::blobCounter);
    d.field("about", &P::about);
    d.field("fullSign", &P::fullSign);
    d.field("continueButton", &P::continueButton);
    d.field("buyButton", &P::buyButton);
    d.field("middleBlobLabel", &P::middleBlobLabel);
    d.field("maxBlobLabel", &P::maxBlobLabel);
    d.field("resourceFactory", &P::resourceFactory);
    d.field("productController", &P::productController);
    d.field("counterIncrementTime", &P::counterIncrementTime);
}

void PiggyBankProgressPopup::objectiveInit(const PopupArguments& arguments) {
    SinglePlayerEventMainPopup::objectiveInit(arguments);
    pig_ = singleEvent().as<PiggyBankController>();
    if (!pig_ || !pig_->isActive() || pig_->isFinished()) return closePopup();
    gold_ = pig_->currentProgress();
    if (!isOffer) showSafe();
    setUpProduct();
}

void PiggyBankProgressPopup::showSafe() {
    size_t state = pig_->isFull() ? 2 : pig_->canBeOpened() ? 1 : 0;
    for (size_t i = 0; i < safesView.size(); ++i) safesView[i]->setActive(i == state);
    fullSign->setActive(pig_->isFull());
    buyButton->setActive(pig_->canBeOpened());
    continueButton->setActive(!pig_->canBeOpened());
    about->text = aboutText();

    middleBlobLabel->text = NumberText::of(pig_->minProgress());
    maxBlobLabel->text = NumberText::of(pig_->maxProgress());
    auto mark = middleBlobLabel->node()->parent()->get<UiRect>();
    float share = float(pig_->minProgress()) / float(pig_->maxProgress());
    mark->setAnchorMin({share, 0.5f});
    mark->setAnchorMax({share, 0.5f});
    int seen = std::min(pig_->progressForProgressBarAnimation(), gold_);
    blobCounter->text = NumberText::of(seen);
    pbController->setMaxValue(pig_->maxProgress());
    pbController->setCurrentAbsoluteValue(seen);
}

std::string PiggyBankProgressPopup::aboutText() const {
    auto end = pig_->endDateTime();
    std::chrono::weekday day(std::chrono::floor<std::chrono::days>(end));
    auto until = Text::format(Localization::get("until_" + Text::toText(int(day.iso_encoding()))),
                              toText(end, "HH:mm"));
    const char* key = pig_->isFull()        ? "SafeTextFull"
                      : pig_->canBeOpened() ? "SafeOfferTimeLimited"
                                            : "SafeText1";
    return Text::format(Localization::get(key), pig_->minProgress(), until);
}

// From what was seen last.
void PiggyBankProgressPopup::fillProgressBar() {
    if (!pig_ || isOffer) return;
    int seen = std::min(pig_->progressForProgressBarAnimation(), gold_);
    if (seen < gold_) {
        pbController->animateInAbsoluteValues(seen, gold_);
        CoinCount::run(blobCounter, seen, gold_, {.seconds = pbController->animationTime});
    }
    pig_->onProgressSeen();
}

void PiggyBankProgressPopup::setUpProduct() {
    productController->updateProduct(pig_->product());
    if (!productController->product())
        return DebugConsole::log(pig_->name(), "Failed to get product " + pig_->product(), LogType::Error);
    productController->replaceGoods(productController->product()->applicableModifications());
    productController->purchasingBegan.add({this, &PiggyBankProgressPopup::onPurchasingBegan});
    productController->purchasingCompleted.add({this, &PiggyBankProgressPopup::onPurchaseComplete});
    productController->purchasingCanceled.add({this, &PiggyBankProgressPopup::onNotBought});
    productController->purchasingFailed.add({this, &PiggyBankProgressPopup::onNotBought});
}

void PiggyBankProgressPopup::onPurchasingBegan(Sender) {
    productController->claim = {.together = pig_->opening(), .mayWait = false};
    counters_ =
        FlyingRewardDestination::container()->freeze(productController->product()->applicableModifications());
}

// It stays for the answer of the store.
void PiggyBankProgressPopup::onTimeoutEvent(ITimer*) {
    if (!productController->isPurchasing() && !productController->isPurchasingCompleted()) closePopup();
}
bool PiggyBankProgressPopup::isReadyToClose(bool, bool) { return !productController->isPurchasing(); }

void PiggyBankProgressPopup::onNotBought(Sender) {
    counters_.release();
    if (pig_->isFinished()) closePopup();
}

void PiggyBankProgressPopup::onPurchaseComplete(Sender) {
    pig_->onPurchaseComplete();
    if (isOffer) return payOut();
    AudioManager::instance()->soundController().play("pig_opens");
    for (auto& safe : safesView) safe->setActive(false);
    shards->setActive(true);
    Tween::scale(shards, 1, 0.3).from(1.15f).ease(Ease::OutBack).realTime();
    fullSign->setActive(false);
    buyButton->setActive(false);
    about->node()->setActive(false);
    constexpr double look = 0.4;
    Tween::call(node(), look, {this, &PiggyBankProgressPopup::payOut}).realTime();
}

void PiggyBankProgressPopup::payOut() {
    if (!isOffer) {
        CoinCount::run(blobCounter, gold_, 0, {.seconds = counterIncrementTime});
        pbController->animationTime = float(counterIncrementTime);
        pbController->animateInAbsoluteValues(gold_, 0);
    }
    for (auto& thing : resourceFactory->buildModificationView(
             productController->product()->applicableModifications(), resourceFactory->node())) {
        thing->node()->setActive(true);
        if (auto amount = thing.as<VexelUIResourceView>()) amount->countText->node()->setActive(false);
    }
    flight_ = FlyingRewardAnimation::create(FlyingRewardAnimation::picturesIn(resourceFactory->node()));
    listen(flight_->animationCompleted, {this, &PiggyBankProgressPopup::onPaidOut});
    flight_->play();
}

void PiggyBankProgressPopup::onPaidOut() {
    constexpr double look = 0.6; // at the counter
    counters_.release();
    Tween::call(node(), look, {this, [this] { closePopup(); }}).realTime();
}

// The player sees what he has, also when nothing has flown there.
void PiggyBankProgressPopup::onDestroy() {
    counters_.release();
    SinglePlayerEventMainPopup::onDestroy();
}

}
