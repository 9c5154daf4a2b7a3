/*
 * Plays a store inside the game, with a window of its own and its sales in a document. start()
 * reads that document and has to come before any sale; open() takes the catalogue and delivers
 * what is still incomplete. buy() asks the player, sell() saves the sale before it delivers, and
 * finish() marks it complete; until then a successful open() delivers it again. The mode decides
 * where this path breaks off.
 */
#include "goods/billing/ToyStore.h"

#include "core/files/FileUtils.h"
#include "core/files/SavedDocument.h"
#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/DeviceIDHelper.h"
#include "core/steplets/TimeUtils.h"
#include "data/entities/AbstractGEManager.h"
#include "engine/base/Describe.h"
#include "engine/device/sdk/Sdk.h"
#include "goods/billing/PurchaseJournal.h"
#include "goods/billing/StorePrices.h"

namespace game {

DESCRIBE_ENUM(ToyStore::Mode, sells, cancels, fails, silent, late, twice, closed);

namespace {

struct Country {
    const char* currency;
    std::string (*write)(double amount);
};

// With a no-break space between thousands.
std::string digits(double amount, const char* thousands, const char* point) {
    // Rounded to whole cents first, because a product such as 4.99 * 100 may come out slightly
    // below 499 and would lose a cent if it were cut off.
    int64_t cents = std::llround(amount * 100);
    // Adding 100 and dropping the first digit keeps a leading zero: 5 cents become "105" and then
    // "05".
    std::string whole = std::to_string(cents / 100), rest = std::to_string(100 + cents % 100).substr(1);
    // Works from the right, so places still to come don't shift: "1234567" becomes "1234,567",
    // then "1,234,567". Stopping at 3 keeps a separator from the front of "123".
    for (size_t place = whole.size(); place > 3;) whole.insert(place -= 3, thousands);
    return whole + point + rest;
}

Country country() {
    if (Localization::language() == "Russian")
        return {"RUB", [](double amount) { return digits(amount, "\u00a0", ",") + "\u00a0₽"; }};
    return {"USD", [](double amount) { return "$" + digits(amount, ",", "."); }};
}

}

void ToyStore::replaceMissingStore() {
    auto& store = Sdk::store();
    // Only the plain base class or another toy is replaced; a store of any other class stays.
    // Replacing a toy gives a new one that has read no sales yet.
    if (typeid(store) == typeid(StoreSdk) || dynamic_cast<ToyStore*>(&store))
        Sdk::set(std::unique_ptr<StoreSdk>(std::make_unique<ToyStore>()));
}

std::string ToyStore::name() const { return Localization::get("toy_store"); }
std::filesystem::path ToyStore::file() { return FileUtils::getSandBoxPathToFile(fileName); }

void ToyStore::start(const std::string&, Action<> done) {
    // The sales are read once. Reading them again would replace the list in memory, with sales
    // whose saving may still be under way.
    if (sold_ != nullptr) return later(std::move(done));
    SavedDocument::read(file(), [this, done = std::move(done)](const JSONClass& document) {
        if (!document["sold"].isArray()) document["sold"] = JSONArray();
        sold_ = document["sold"];
        done();
    });
}

void ToyStore::open(const std::vector<Entry>& catalogue, Action<std::string> done) {
    if (mode == Mode::closed) return later([done = std::move(done)] { done("closed"); });
    catalogue_ = catalogue;
    // The caller hears that the store is open before the first delivery arrives.
    later([this, done = std::move(done)] {
        done("");
        deliverOpenOnes();
    });
}

std::optional<StoreSdk::Product> ToyStore::product(const std::string& id) const {
    auto entry = std::ranges::find(catalogue_, id, &Entry::id);
    if (entry == catalogue_.end()) return {};
    Product product{.id = id, .kind = entry->kind, .title = Localization::get(id)};
    auto manager = D::i<AbstractGEManager>();
    auto model = manager ? manager->getModelManager()->getModel<ProductModel>(id) : nullptr;
    auto here = country();
    // Without a price in the currency of this language the product is still described, but isn't
    // for sale, and buy() refuses it.
    if (auto price = model ? StorePrices::find(*model, here.currency) : std::nullopt) {
        product.isForSale = true;
        product.price = *price;
        product.currency = here.currency;
        product.priceText = here.write(*price);
    }
    // A receipt means that the product is owned. Only non-consumables get one, so the others can
    // be bought again.
    for (auto& sale : sold_.childs())
        if (product.kind == Kind::NonConsumable && sale["product"].value() == id)
            product.receipt = sale["transaction"].value();
    return product;
}

void ToyStore::buy(const std::string& id, const std::string& note, Action<Refusal> refused) {
    // Every refusal in buy() goes through later(), so that it doesn't reach the caller while buy()
    // is still running.
    auto refuse = [refused](Refusal refusal) { later([=] { refused(refusal); }); };
    auto wanted = product(id);
    if (!wanted || !wanted->isForSale) return refuse(Refusal::Unavailable);
    if (!wanted->receipt.empty()) return refuse(Refusal::Failed); // it is owned
    if (window_) return refuse(Refusal::Cancelled);               // one thing at a time
    // The mode is looked at when the player answers, not when the window opens. In silent mode a
    // yes leads to neither a sale nor a refusal.
    window_ = ToyStoreWindow::ask(*wanted, [=, this](bool buys) {
        if (!buys || mode == Mode::cancels) return refuse(Refusal::Cancelled);
        if (mode == Mode::fails) return refuse(Refusal::Failed);
        if (mode != Mode::silent) sell(id, note, refused);
    });
    if (!window_) refuse(Refusal::Unavailable);
}

// The money is taken when that is on the disk.
void ToyStore::sell(const std::string& id, const std::string& note, const Action<Refusal>& refused) {
    JSONClass sale;
    sale["product"] = id;
    // The count of earlier sales tells apart two within the same second: the fourth sale ends in
    // ".3".
    sale["transaction"] = Text::format("{0}.{1}.{2}", DeviceIDHelper::getAnonymous().substr(0, 8),
                                       TimeUtils::getUnixTimeStamp(), sold_.count());
    sale["note"] = note;
    sold_.add(sale);
    // The mode is noted now, since it may change before the disk answers.
    save([=, this, isLate = mode == Mode::late, isTwice = mode == Mode::twice](bool isSaved) {
        if (!isSaved) {
            // A sale that couldn't be written is taken back, or a later save would store it and
            // open() would deliver it after the refusal.
            sold_.remove(sale);
            return refused(Refusal::Failed);
        }
        // The sale is on the disk but incomplete, so the next open() delivers it.
        if (isLate) return;
        deliver(sale);
        if (isTwice) deliver(sale);
    });
}

void ToyStore::deliver(const JSONNode& sale) {
    delivered.raise({.product = sale["product"].value(),
                     .transaction = sale["transaction"].value(),
                     .note = sale["note"].value()});
}

void ToyStore::deliverOpenOnes() {
    for (auto& sale : sold_.childs())
        if (!sale["isComplete"].asBool()) deliver(sale);
}

void ToyStore::restore(Action<> done) {
    // No answer ever comes in this mode, so whoever waits needs a time limit.
    if (mode == Mode::silent) return;
    // Completed sales are delivered again too, but only of products that the catalogue lists as
    // non-consumable; done follows after the last of them.
    later([this, done = std::move(done)] {
        for (auto& sale : sold_.childs())
            if (auto known = product(sale["product"].value()); known && known->kind == Kind::NonConsumable)
                deliver(sale);
        done();
    });
}

void ToyStore::finish(const Delivery& delivery, Processed processed) {
    // The sale stays incomplete and is delivered again at a later open().
    if (processed == Processed::Pending) return;
    for (auto& sale : sold_.childs())
        if (sale["transaction"].value() == delivery.transaction) sale["isComplete"] = true;
    save();
}

// The note carries the name of the journal's entry, by which sales of other players are told from
// this one's. With none of them the result is null instead of an empty document.
JSONClass ToyStore::soldToOthers() const {
    JSONClass document;
    for (auto& sale : sold_.childs())
        if (PurchaseJournal::isOfAnotherPlayer(sale["note"].value())) document["sold"].asArray().add(sale);
    return document.count() ? document : nullptr;
}

void ToyStore::save(Action<bool> done) const {
    JSONClass document;
    document["sold"] = sold_;
    SavedDocument::write(file(), document, std::move(done));
}

}
