/*
 * Copies the picture ImmortalUI keeps into the image on request, and switches the image off when
 * it isn't needed or there is no picture.
 */
#include "presentation/scene/BGSetterFromImmortalUI.h"

#include "core/registry/ComponentProvider.h"
#include "ui/view/ImmortalUI.h"

namespace game {

DESCRIBE(BGSetterFromImmortalUI) {
    d.base<Scriptlet>();
    d.field("backGround", &BGSetterFromImmortalUI::backGround);
}

void BGSetterFromImmortalUI::updateBg(bool isNeeded) {
    auto kept = isNeeded ? D::i<ImmortalUI>() : nullptr;
    if (kept) backGround->sprite = kept->modifiedBackground();
    backGround->setEnabled(kept && backGround->sprite);
}

}
