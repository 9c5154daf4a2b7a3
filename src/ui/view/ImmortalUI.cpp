/*
 * Holds a background sprite and a filtered copy that is made when first asked for. Both change
 * hands together, so that the copy belongs to the picture it was made from.
 */
#include "ui/view/ImmortalUI.h"

#include "core/registry/ComponentProvider.h"

namespace game {

DESCRIBE(ImmortalUI) {
    d.base<Scriptlet>();
    d.field("material", &ImmortalUI::material);
    d.field("defaultBackGroundLink", &ImmortalUI::defaultBackGroundLink);
}

namespace {

Ref<Sprite> spriteOf(const Ref<Texture>& texture) {
    return Sprite::create(texture, Rect(0, 0, float(texture->width), float(texture->height)), {0, 0});
}

}

void ImmortalUI::onCreate() { ComponentProvider::registerComponent<ImmortalUI>(this); }

void ImmortalUI::setBackGround(const Ref<Texture>& texture) {
    // Null doesn't clear the background; resetBackGround does. The same texture again keeps the
    // sprite and its filtered copy.
    if (!texture || (background_ && texture == background_->texture)) return;
    background_ = spriteOf(texture);
    modified_ = nullptr;
}

void ImmortalUI::resetBackGround() { background_ = modified_ = nullptr; }

Ref<Sprite> ImmortalUI::modifiedBackground() {
    auto plain = background();
    if (!material || !plain) return plain;
    // Filters once per background and keeps the result, so callers may ask often.
    if (!modified_) modified_ = spriteOf(plain->texture->filtered(*material));
    return modified_;
}

}
