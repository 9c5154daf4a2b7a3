/*
 * Shows a bubble while a letter waits that can be taken, and opens the letters on a tap. A loop
 * decides every half second whether it is seen; each late frame then puts it above the box or,
 * failing that, at the other place.
 */
#include "social/island/LetterBubble.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/ui/Canvas.h"
#include "lobby/objects/IsoFieldController.h"
#include "social/letters/LetterGoods.h"
#include "social/windows/FriendsPopup.h"
#include "social/windows/LettersTab.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(LetterBubble) {
    d.base<Scriptlet>();
    d.field("boxName", &LetterBubble::boxName);
    d.field("ruinName", &LetterBubble::ruinName);
    d.field("height", &LetterBubble::height);
    d.field("bubble", &LetterBubble::bubble);
    d.field("otherPlace", &LetterBubble::otherPlace);
    d.call("open", &LetterBubble::open);
}

void LetterBubble::open() {
    D::i<IPopupManager>()->openPopup(FriendsPopup::blueprintName, {.opened = FriendsPopup::letters()});
}

bool LetterBubble::isCalling() {
    // A letter whose goods have no room doesn't count, so the bubble doesn't call for something
    // that can't be taken now.
    return std::ranges::any_of(LettersTab::waiting(),
                               [](auto& letter) { return LetterGoods::hasRoomFor(letter.requestType); });
}

Steplet LetterBubble::watch() {
    for (;;) {
        if (bool isOn = isCalling(); bubble->isActive() != isOn) bubble->setActive(isOn);
        co_yield RealSeconds{0.5};
    }
}

std::optional<Vec3> LetterBubble::place() const {
    auto field = S::di<IsoFieldController>();
    if (!field || !field->isInitialized()) return {};
    auto known = field->objects().find(boxName);
    auto box = known == field->objects().end() ? nullptr : known->second.as<AbstractIsoStaticObject>();
    // The box counts only when it has a state and that isn't the one before it stands.
    if (box && box->currentStateSilent() && box->currentStateSilent()->name != ruinName) {
        Vec3 above = box->node()->position() + Vec3(0, height, 0);
        if (isFree(node()->toLocal(above).xy())) return above;
    }
    // Reached also when the box stands but its spot on the screen isn't free.
    if (otherPlace && otherPlace->isActiveInTree()) return otherPlace->position();
    return {};
}

// Neither beyond the edges of the screen nor below the signs there.
bool LetterBubble::isFree(Vec2 place) const {
    constexpr float side = 140, above = 190, below = 120;
    Rect sheet = node()->parent()->get<UiRect>()->rect();
    // On a sheet from -400 to 400 across and -900 to 900 upwards, x must lie between -260 and 260
    // and y between -780 and 710.
    return place.x > sheet.x + side && place.x < sheet.max().x - side && place.y > sheet.y + below &&
           place.y < sheet.max().y - above;
}

// It stays with the box while the camera moves.
void LetterBubble::onLateFrame() {
    if (!bubble->isActive()) return;
    if (auto canvas = node()->inParents<Canvas>()) canvas->rootCanvas()->fit();
    auto at = place();
    // Without a place the bubble is put far below the screen and stays active, since switching it
    // is left to watch().
    Vec2 tip = at ? node()->toLocal(*at).xy() : Vec2(0, -10'000);
    bubble->setLocalPosition({tip, 0});
}

}
