#include "tools/runs/chance/ChanceHand.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/device/Screen.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "engine/ui/Button.h"
#include "ui/popups/IPopupManager.h"

namespace game {

void ChanceHand::play() {
    constexpr double soon = 0.6; // seconds after a window has come or gone
    auto popups = D::i<IPopupManager>();
    auto popup = popups ? popups->activePopup() : nullptr;
    auto top = popup ? popup->node() : nullptr;
    if (std::exchange(top_, top) != top && happens(60))
        next_ = std::min(next_, Time::real() + chance_.range(0., soon));
    while (Time::real() >= next_) {
        touch();
        next_ = Time::real() + pause();
    }
}

// None: two touches in a frame.
double ChanceHand::pause() {
    int kind = chance_.range(0, 100);
    if (kind < 15) return 0;
    if (kind < 60) return chance_.range(0.03, 0.5);
    return kind < 90 ? chance_.range(0.5, 1.5) : chance_.range(1.5, 4.);
}

void ChanceHand::touch() {
    auto& hand = Input::simulate();
    int act = chance_.range(0, 100), finger = chance_.range(0, 4) ? 0 : 1;
    if (down_.contains(finger)) {
        happens(50) ? hand.drag(anywhere(), finger) : hand.release(finger);
        if (happens(50)) down_.erase(finger), hand.release(finger);
    } else if (act < 60) {
        tapButton();
    } else if (act < 80) {
        hand.key(Key::Back);
    } else if (act < 94) {
        hand.tap(anywhere(), finger);
    } else {
        hand.press(anywhere(), finger);
        down_.insert(finger);
    }
}

void ChanceHand::tapButton() {
    auto buttons = Scenes::findAll<Button>();
    std::erase_if(buttons, [](auto& button) { return !button->isUsable(); });
    auto isOnTop = [&](auto& button) {
        return button->node()->template inParents<Popup>() == (top_ ? top_->get<Popup>() : nullptr);
    };
    if (happens(75) && std::ranges::any_of(buttons, isOnTop)) std::erase_if(buttons, std::not_fn(isOnTop));
    if (buttons.empty()) return;
    Vec2 place = InputScript::locate(*buttons[size_t(chance_.range(0, int(buttons.size())))]->node());
    Input::simulate().tap({std::round(place.x), std::round(place.y)});
}

Vec2 ChanceHand::anywhere() {
    Vec2 size = Screen::size();
    return {float(chance_.range(0, int(size.x))), float(chance_.range(0, int(size.y)))};
}

void ChanceHand::letGo() {
    for (int finger : std::exchange(down_, {})) Input::simulate().release(finger);
}

}
