/*
 * Fills a label once, at the start, with the message and up to two bold lines below it, about
 * bought gold that is left and about an open purchase.
 */
#include "social/consent/BoughtGold.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "data/entities/Resources.h"
#include "engine/base/Text.h"
#include "goods/billing/BoughtResources.h"
#include "goods/billing/PurchaseJournal.h"

namespace game {

DESCRIBE(BoughtGold) {
    d.base<Scriptlet>();
    d.field("label", &BoughtGold::label);
    d.field("message", &BoughtGold::message);
    d.field("gold", &BoughtGold::gold);
    d.field("purchase", &BoughtGold::purchase);
}

void BoughtGold::onStart() {
    label->text = Localization::get(message);
    // With 0 left there is no line; with 50, the text has 50 in its place.
    if (int amount = BoughtResources::left()[Resources::goldResourceName])
        label->text += "\n<b>" + Text::format(Localization::get(gold), amount) + "</b>";
    auto journal = D::i<PurchaseJournal>();
    if (!purchase.empty() && journal && journal->hasOpen())
        label->text += "\n<b>" + Localization::get(purchase) + "</b>";
}

}
