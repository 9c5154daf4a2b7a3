#include "social/consent/BoughtGold.h"

#include "core/i18n/Localization.h"
#include "data/entities/Resources.h"
#include "engine/base/Text.h"
#include "goods/billing/BoughtResources.h"

namespace game {

DESCRIBE(BoughtGold) {
    d.base<Scriptlet>();
    d.field("label", &BoughtGold::label);
    d.field("message", &BoughtGold::message);
    d.field("gold", &BoughtGold::gold);
}

void BoughtGold::onStart() {
    label->text = Localization::get(message);
    if (int amount = BoughtResources::left()[Resources::goldResourceName])
        label->text += "\n<b>" + Text::format(Localization::get(gold), amount) + "</b>";
}

}
