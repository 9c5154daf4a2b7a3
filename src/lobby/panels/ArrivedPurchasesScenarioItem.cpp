/*
 * Waits until the journal has unseen purchases, then opens the popup and hands it their goods,
 * with equal resources added up. The purchases are taken from the journal only in the opened
 * callback, so an aborted opening leaves takeUnseen() uncalled. Closed and aborted both finish the
 * item, so the scenario goes on either way.
 */
#include "lobby/panels/ArrivedPurchasesScenarioItem.h"

#include "core/registry/ComponentProvider.h"
#include "data/resources/ResourceModel.h"
#include "data/resources/ResourceUserData.h"
#include "goods/billing/PurchaseJournal.h"
#include "lobby/panels/ArrivedPurchasesPopup.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(ArrivedPurchasesScenarioItem) {
    d.base<AbstractScenarioItem>();
    d.field("popupName", &ArrivedPurchasesScenarioItem::popupName).tag("names", "popups");
}

// What isn't counted anywhere, such as a film that doesn't come any more, is seen as the thing of its name.
static UDModifications seenOf(const PurchaseJournal::Bought& bought) {
    if (!bought.goods.empty()) return bought.goods;
    return {UDModification::createUDModification<ResourceModel>(
        bought.product, ResourceUserData::valueFieldName, {.delta = 1})};
}

bool ArrivedPurchasesScenarioItem::checkCondition() {
    auto journal = D::i<PurchaseJournal>();
    return journal && journal->hasUnseen();
}

void ArrivedPurchasesScenarioItem::execute() {
    auto show = [](const Ref<Popup>& popup) {
        UDModifications goods; // of several packs the gold is one sum
        for (auto& bought : D::i<PurchaseJournal>()->takeUnseen())
            for (auto& part : seenOf(bought)) {
                auto same = std::ranges::find_if(goods, [&](auto& other) {
                    return other->model_name_id == part->model_name_id &&
                           other->field_name == part->field_name;
                });
                // A part is added to an earlier one only if model and field are the same and that
                // one has a delta: packs of 100 and 250 gold become one entry of 350. Otherwise it
                // gets an entry of its own.
                if (same == goods.end() || !(*same)->change.delta)
                    goods.push_back(part);
                else
                    *(*same)->change.delta += part->change.delta.value_or(0);
            }
        popup.as<ArrivedPurchasesPopup>()->init(goods);
    };
    D::i<IPopupManager>()->openPopup(popupName,
                                     {.opened = {this, show},
                                      .closed = {this, &ArrivedPurchasesScenarioItem::finishExecute},
                                      .aborted = {this, &ArrivedPurchasesScenarioItem::finishExecute}});
}

}
