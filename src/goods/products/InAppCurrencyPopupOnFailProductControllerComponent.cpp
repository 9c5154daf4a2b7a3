/*
 * Reacts to a failed purchase by opening the gold shop, provided that the price includes gold and
 * the player can't pay it.
 */
#include "goods/products/InAppCurrencyPopupOnFailProductControllerComponent.h"

#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "data/entities/Resources.h"
#include "goods/products/CurrencyPopupController.h"

namespace game {

DESCRIBE(InAppCurrencyPopupOnFailProductControllerComponent) { d.base<ProductControllerComponent>(); }

void InAppCurrencyPopupOnFailProductControllerComponent::purchasingFailed(Sender sender) {
    if (!product()) return;
    auto& price = product()->inGameCurrencyModifications;
    // An empty price ends here too, as there is no gold to find in it.
    if (std::ranges::find(price, Resources::goldResourceName, &UDModification::model_name_id) == price.end())
        return DebugConsole::log("unknown resource", LogType::Warning);
    if (Claims::canPay(*product())) return; // it has failed for another reason
    // The context goes along, so the shop learns which place the player came from.
    if (auto shop = D::i<CurrencyPopupController>()) shop->openGoldsPopup({.context = sender->context});
}

}
