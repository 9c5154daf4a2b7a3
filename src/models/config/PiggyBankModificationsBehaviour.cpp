/*
 * Puts the content of the safe in front of a product's own modifications. The safe is asked anew
 * at each call, so the amount follows its current progress.
 */
#include "models/config/PiggyBankModificationsBehaviour.h"

#include "core/registry/ComponentProvider.h"
#include "data/entities/Resources.h"
#include "data/resources/ResourceUserData.h"
#include "models/config/IPiggyBank.h"

namespace game {

DESCRIBE(PiggyBankModificationsBehaviour) {
    d.base<ProductModificationsBehaviour>().creates<ProductModificationsBehaviour>().tag(
        "products", "piggy_bank, piggyfirstofferwbonus, piggyfirstofferwbonuspayer, new_piggy_bank, "
                    "piggy_bank_is_purchaiser");
}

bool PiggyBankModificationsBehaviour::applicableModificationsAvailable() const {
    // The event may not be running, in which case no safe is registered and nothing is on offer.
    auto safe = D::i<IPiggyBank>();
    return safe && safe->canBeOpened();
}

UDModifications PiggyBankModificationsBehaviour::applicableModifications() const {
    UDModifications all = modifications();
    // With 250 gold in the safe the list starts with a gold change of +250.
    if (auto safe = D::i<IPiggyBank>())
        all.insert(all.begin(), UDModification::createUDModification(
                                    Type::of<ResourceModel>(), {{}, Resources::goldResourceName},
                                    ResourceUserData::valueFieldName, {.delta = safe->currentProgress()}));
    return all;
}

}
