/*
 * Fills one view from a state and shows whether it is chosen. init() has to come before state(),
 * which follows a pointer that is null until then; the state is not copied and must outlive its
 * use here.
 */
#include "lobby/select/OptionView.h"

#include "core/log/DebugConsole.h"
#include "engine/assets/Assets.h"
#include "engine/base/Text.h"
#include "engine/motion/Tween.h"
#include "engine/ui/UiRect.h"

namespace game {

DESCRIBE(OptionView) {
    d.base<Scriptlet>();
    d.field("toggle", &OptionView::toggle);
    d.field("toggleBlobContainer", &OptionView::toggleBlobContainer);
    d.field("uiTexture", &OptionView::uiTexture);
    d.field("price", &OptionView::price);
    d.field("boughtMark", &OptionView::boughtMark);
    d.field("costLabel", &OptionView::costLabel);
    d.field("maxWidth", &OptionView::maxWidth);
    d.field("maxHeight", &OptionView::maxHeight);
    d.field("chosenScale", &OptionView::chosenScale);
}

void OptionView::init(StateOfISO& state, bool isFree) {
    state_ = &state;
    toggle->interactable = true;
    uiTexture->sprite = state.previewPicture.empty() ? nullptr : Assets::load<Sprite>(state.previewPicture);
    if (uiTexture->sprite) {
        Vec2 size = uiTexture->sprite->size();
        // The smaller ratio keeps the whole picture inside without distortion: 168 by 100 in a
        // frame of 84 by 78 gives 0.5, so 84 by 50.
        float scale = std::min(float(maxWidth) / size.x, float(maxHeight) / size.y);
        uiTexture->node()->get<UiRect>()->setSizeDelta(
            {std::round(size.x * scale), std::round(size.y * scale)});
    } else {
        DebugConsole::log("No texture in option view " + state.name, LogType::Error);
    }
    // A look that is free but not bought shows neither the price nor the mark.
    price->setActive(!state.alreadyBought && !isFree);
    boughtMark->setActive(state.alreadyBought);
    costLabel->text = Text::toText(state.cost);
    // Brings the frame and the scale in line with the toggle as it stands now.
    onSelectionChanged();
}

void OptionView::onSelectionChanged() {
    toggleBlobContainer->setActive(toggle->isOn());
    float scale = toggle->isOn() ? chosenScale : 1;
    Tween::scale(uiTexture->node(), scale, 0.2).ease(Ease::OutBack).realTime();
}

}
