#include "live/events/piggybank/PiggyBankBlob.h"

#include "engine/base/Text.h"
#include "engine/motion/Tween.h"
#include "live/events/piggybank/CoinCount.h"
#include "ui/sound/AudioManager.h"
#include "ui/view/NumberText.h"

namespace game {

DESCRIBE(PiggyBankBlob) {
    d.base<Blob>();
    d.field("coinsInBlob", &PiggyBankBlob::coinsInBlob);
    d.field("counter", &PiggyBankBlob::counter);
    d.field("coin", &PiggyBankBlob::coin);
    d.field("slot", &PiggyBankBlob::slot);
    d.field("pig", &PiggyBankBlob::pig);
    d.field("flyingCoins", &PiggyBankBlob::flyingCoins);
    d.field("flyDuration", &PiggyBankBlob::flyDuration);
    d.field("pauseBetweenCoins", &PiggyBankBlob::pauseBetweenCoins);
}

void PiggyBankBlob::display() {
    Blob::display();
    coinsInBlob->text = NumberText::of(coins.before);
    counter->text = "+" + Text::toText(coins.reward);
    Tween::scale(node(), 1, 0.25).from(0.5f).ease(Ease::OutBack).realTime();
    constexpr double look = 0.5, lookAtSum = 0.7;
    double flight = flyDuration + pauseBetweenCoins * (flyingCoins - 1);
    for (int i = 0; i < flyingCoins; ++i)
        Tween::call(node(), look + i * pauseBetweenCoins, {this, &PiggyBankBlob::startFlyCoin}).realTime();
    CoinCount::run(counter, coins.reward, 0, {.delay = look, .seconds = flight - flyDuration, .prefix = "+"});
    CoinCount::run(coinsInBlob, coins.before, coins.after,
                   {.delay = look + flyDuration, .seconds = flight - flyDuration});
    Tween::alpha(counter->node()->parent(), 0, 0.2).delay(look + flight - flyDuration).realTime();
    for (auto& full : {pig, coinsInBlob->node()->parent()}) // what is left takes the middle
        Tween::moveLocalX(full, 0, 0.3).delay(look + flight).ease(Ease::InOutSine).realTime();
    Tween::call(node(), look + flight + lookAtSum, {this, &PiggyBankBlob::leave}).realTime();
    onBlobShown();
}

void PiggyBankBlob::startFlyCoin() {
    auto flying = instantiate(coin, coin->parent());
    flying->setActive(true);
    Vec3 from = coin->position(), to = slot->position();
    float height = std::abs(to.x - from.x) * 0.6f;
    Vec3 up = {0, height, 0};
    Tween::bezier(flying, BezierPath({from, from + up, to + up, to}), flyDuration)
        .realTime()
        .onComplete({this, [this, flying] { onCoinLanded(flying); }});
}

void PiggyBankBlob::onCoinLanded(const Ref<SceneNode>& coin) {
    destroy(coin);
    AudioManager::instance()->soundController().play("pig_coin");
    Tween::scale(pig, 1, 0.12).from(1.06f).realTime();
}

void PiggyBankBlob::leave() {
    finishDisplayEvent.raise(this);
    Tween::scale(node(), 0.5f, 0.18)
        .ease(Ease::InBack)
        .realTime()
        .onComplete({this, &PiggyBankBlob::destroySelf});
}

}
