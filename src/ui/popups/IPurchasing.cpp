/*
 * Builds the store message from a localized pattern, with "unknown" when no store is registered.
 */
#include "ui/popups/IPurchasing.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "engine/base/Text.h"

namespace game {

std::string IPurchasing::outOfReach() {
    auto store = D::i<IPurchasing>();
    return Text::format(Localization::get("failed_to_get_data_from"),
                        store ? store->currentStoreName() : "unknown");
}

}
