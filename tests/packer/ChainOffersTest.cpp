/*
 * Packs one file of four chained offers, one right and three with mistakes, next to the products,
 * popups and pictures they name, and expects each mistake to be told at its own line. The JSON is
 * put together from pieces, so the line breaks in those pieces decide the numbers in the expected
 * errors.
 */
#include "tests/packer/ContentFolder.h"

namespace packer {

TEST(ChainOffersTest, whatWouldStopTheChainIsToldWithItsPlace) {
    ContentFolder content;
    content.write("databases/gems/resources.csv", "id:int,name\n7,boostHammer\n14,gold\n");
    content.write("products/offers.products", "pack: 100 gold, for $1.99\ncrate: 100 gold, for $0.99\n");
    content.write("shipped/parameters.json", R"({"billing_products": ["pack", "crate"]})");
    content.write("resources/Popups/Offers/One.blueprint.yaml", "node: One\nparts: [VexelUIPopup]\n");
    content.write("resources/Widgets/OfferButton.blueprint.yaml", "node: OfferButton\n");
    for (auto* picture : {"crate", "buttons/crate"})
        content.write("resources/offers/" + std::string(picture) + ".svg", "<svg width='2' height='2'/>");
    // An offer begins on one line and its rest on the next. With two lines of sold and one of
    // always it takes 4 lines: good has 2 to 5, lonely 6 to 9.
    auto offer = [](const std::string& name, const std::string& rest) {
        return R"({"name": ")" + name +
               R"(", "duration": 60, "nameLocalization": "a", "buttonName": "OfferButton",
)" + rest + "}";
    };
    std::string sold = R"("products": [{"type": "Sales.DefaultOfferProductOverride", "data": {"products": [
    {"type": "Sales.OfferProduct", "data": {"product": "crate", "fullProduct": "pack", "discountText": "50%"}}]}}],
)";
    std::string always = R"("links": [{"next": "good", "delay": 1, "conditions": []}])";
    // lonely is no entry, and no link leads to it. stuck goes on when it was bought, but has no
    // usable link for a refusal.
    content.write("shipped/offers.json",
                  R"({"ver": 1, "data": [
)" + offer("good", R"("isEntry": true, "popupName": "One", )" + sold + always) +
                      ",\n" + offer("lonely", R"("isEntry": false, "popupName": "Two", )" + sold + always) +
                      ",\n" + offer("stuck", R"("isEntry": true, "popupName": "One", "products": [
    {"type": "Sales.Nothing", "data": {}}],
"links": [
    {"next": "god", "delay": 1, "conditions": [{"type": "Sales.OfferBoughtLinkCondition", "data": {"isBought": true}}]},
    {"next": "PREV_OFFER_OF_THIS", "delay": 1, "conditions": [{"type": "Sales.OfferBoughtLinkCondition", "data": {}}]}])") +
                      ",\n" + R"({"name": "half"}]})");
    content.expectErrors({
        "shipped/offers.json:6: nothing leads to the offer lonely",
        "shipped/offers.json:7: there is no popup Offers/Two",
        "shipped/offers.json:10: nothing follows stuck when it is refused",
        "shipped/offers.json:12: there is no Sales.OfferProductOverride Sales.Nothing",
        "shipped/offers.json:14: there is no offer god, did you mean good?",
        "shipped/offers.json:15: \"isBought\" is missing",
        "shipped/offers.json:16: \"popupName\" is missing",
    });
    EXPECT_EQ(content.pack().find("json:2"), std::string::npos) << "the first one is as it should be";
}

}
