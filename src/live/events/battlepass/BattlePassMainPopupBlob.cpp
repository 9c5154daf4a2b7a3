#include "live/events/battlepass/BattlePassMainPopupBlob.h"

#include "engine/device/Input.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"

namespace game {

DESCRIBE(BattlePassMainPopupBlob) {
    using B = BattlePassMainPopupBlob;
    d.base<Scriptlet>();
    d.field("blobText", &B::blobText);
    d.field("blobButtonText", &B::blobButtonText);
    d.field("previewButton", &B::previewButton);
    d.field("goods", &B::goods);
    d.call("OnPreviewButtonClick", &B::press);
}

void BattlePassMainPopupBlob::init(const std::string& text, const UDModifications& things,
                                   const std::string& buttonText, Action<> onButton) {
    node()->setActive(true); // else nothing has a size
    blobText->text = text;
    goods->show(things);
    previewButton->node()->setActive(bool(onButton));
    blobButtonText->text = buttonText;
    onButton_ = std::move(onButton);
    shownAt_ = Time::real();
    Tween::scale(node(), 1, 0.2).from(0.7f).ease(Ease::OutBack).realTime();
}

void BattlePassMainPopupBlob::hide() { node()->setActive(false); }

void BattlePassMainPopupBlob::press() {
    hide();
    onButton_();
}

// The button is pressed first.
void BattlePassMainPopupBlob::onFrame() {
    constexpr double grace = 0.25; // seconds, for the tap that has opened it
    auto& touches = Input::touches();
    if (Time::real() - shownAt_ > grace &&
        std::ranges::any_of(touches, [](auto& touch) { return touch.phase == Touch::Phase::Ended; }))
        Tween::call(node(), 0.05, {this, &BattlePassMainPopupBlob::hide}).realTime();
}

}
