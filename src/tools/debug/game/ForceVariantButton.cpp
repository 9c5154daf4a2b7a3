/*
 * Switches the asset bundle variant on a press and shows the active one. The manager and the
 * chooser are both given the new variant, and the label is read back from the manager, so it shows
 * what the manager holds.
 */
#include "tools/debug/game/ForceVariantButton.h"

#include "app/bundles/AssetBundleChooser.h"
#include "app/bundles/CommonAssetBundleManager.h"

namespace game {

DESCRIBE(ForceVariantButton) {
    d.base<BaseDebugComponent>();
    d.field("variant", &ForceVariantButton::variant);
    d.field("currentVariant", &ForceVariantButton::currentVariant);
    d.call("Click", &ForceVariantButton::click);
}

void ForceVariantButton::init() {
    BaseDebugComponent::init();
    setLabel();
}

void ForceVariantButton::setLabel() {
    if (currentVariant) currentVariant->text = CommonAssetBundleManager::instance()->activeVariant();
}

void ForceVariantButton::click() {
    CommonAssetBundleManager::instance()->setActiveVariant(variant);
    AssetBundleChooser::instance()->setChosenVariant(variant);
    setLabel();
}

}
