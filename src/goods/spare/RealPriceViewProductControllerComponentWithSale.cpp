/*
 * Works out the old price from the price text that is shown now and the share that is saved, and
 * writes both into a label. The base class shows the price itself first.
 */
#include "goods/spare/RealPriceViewProductControllerComponentWithSale.h"

#include "core/i18n/Localization.h"
#include "core/log/DebugConsole.h"
#include "core/util/StringTools.h"
#include "engine/base/Text.h"
#include "goods/products/PriceText.h"

namespace game {

using WithSale = RealPriceViewProductControllerComponentWithSale;

DESCRIBE(RealPriceViewProductControllerComponentWithSale) {
    d.base<RealPriceViewProductControllerComponent>();
    d.field("saleLabel", &WithSale::saleLabel);
    d.field("sale", &WithSale::sale);
    d.field("saleLabelTemplate", &WithSale::saleLabelTemplate);
}
// Fills the same fields under other names. It names the base of WithSale as its own base, so the
// names of WithSale aren't described here as well.
DESCRIBE(RealPriceViewProductControllerComponentWithSaleDivided) {
    d.base<RealPriceViewProductControllerComponent>();
    d.field("oldPriceLabel", &WithSale::saleLabel);
    d.field("sale", &WithSale::sale);
    d.field("oldPriceTemplate", &WithSale::saleLabelTemplate);
}

void WithSale::updateRealPriceView(const std::string& price) {
    RealPriceViewProductControllerComponent::updateRealPriceView(price);
    if (!saleLabel) return;
    saleLabel->text = "";
    if (price.empty()) return showLoader(saleLabel);
    // A sale of 1 would divide by zero below. The label has been emptied by then and stays so.
    if (sale >= 1) return DebugConsole::log("Sale should be smaller", LogType::Error);
    // With a price of 7.5 and a sale of 0.25 the old price is 7.5 / 0.75 = 10, and 2.5 is saved. A
    // text without a number counts as 0.
    double now = StringTools::tryExtractFloat(price).value_or(0), before = now / (1 - sale);
    std::string pattern = saleLabelTemplate.empty() ? "" : Localization::get(saleLabelTemplate);
    saleLabel->text =
        Text::format(pattern, PriceText::like(price, before), PriceText::like(price, before - now));
}

}
