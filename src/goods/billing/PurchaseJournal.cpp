#include "goods/billing/PurchaseJournal.h"

#include "core/json/JSON.h"
#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/DeviceIDHelper.h"
#include "core/steplets/StepletRunner.h"
#include "core/steplets/TimeUtils.h"
#include "data/entities/AbstractGEManager.h"
#include "data/entities/Player.h"
#include "data/prefs/PersistentPrefModel.h"
#include "data/userdata/BaseGEUserDataManager.h"
#include "engine/base/Awaited.h"
#include "engine/device/Prefs.h"
#include "engine/scene/Time.h"
#include "goods/billing/StorePrices.h"
#include "goods/billing/StoredChanges.h"

namespace game {

// A paid one has no changes left that are still to come.
struct PurchaseJournal::Entry {
    std::string name;
    Bought bought;
    bool knowsGoods = true; // else they are those of the product
    UDModifications together = {};
    bool isPaid = false, isUnseen = false;

    std::string text() const {
        JSONClass json;
        json["product"] = bought.product;
        json["dollars"] = bought.dollars;
        json["time"] = bought.time;
        if (knowsGoods) json["goods"] = StoredChanges::write(bought.goods);
        if (!isPaid) json["together"] = StoredChanges::write(together);
        if (isUnseen) json["unseen"] = true;
        return json.toString();
    }
    static std::optional<Entry> read(const std::string& name, const std::string& text) {
        if (text.empty()) return {};
        try {
            JSONNode json = JSONNode::parse(text);
            if (json["product"].value().empty()) return {};
            return Entry{.name = name,
                         .bought = {json["product"].value(), StoredChanges::read(json["goods"]),
                                    json["dollars"].asDouble(), json["time"].asLong(), name},
                         .knowsGoods = json.containsKey("goods"),
                         .together = StoredChanges::read(json["together"]),
                         .isPaid = !json.containsKey("together"),
                         .isUnseen = json.containsKey("unseen")};
        } catch (const JSONError&) {
            return {};
        }
    }
};

namespace {

std::shared_ptr<BaseGEUserDataManager> player() {
    auto player = std::dynamic_pointer_cast<BaseGEUserDataManager>(Player::data());
    return player && player->isLoaded() ? player : nullptr;
}

std::string textOf(const PersistentPrefModel& pref) {
    auto data = std::dynamic_pointer_cast<PersistentPrefUserData>(pref.userData());
    return data ? data->data.value() : "";
}

std::string textOf(const std::string& pref) {
    auto model = D::i<AbstractGEManager>()->getModelManager()->getModel<PersistentPrefModel>(pref);
    return model ? textOf(*model) : "";
}

UDModification::Pointer change(const std::string& pref, const std::string& text) {
    return UDModification::createStringUDModification<PersistentPrefModel>(
        pref, PersistentPrefUserData::dataFieldName, text);
}

// Open, paid or cancelled, it is part of the progress here.
bool isKnown(const std::string& entry) {
    auto model = D::i<AbstractGEManager>()->getModelManager()->getModel<PersistentPrefModel>(entry);
    auto data = std::dynamic_pointer_cast<PersistentPrefUserData>(model ? model->userData() : nullptr);
    return data && !data->data.isDefault();
}

// Of what is begun on this device, and of what the present player begins here: "purchase.1a2b3c4d.17."
std::string prefixOfDevice() {
    return PurchaseJournal::entryPrefix + DeviceIDHelper::getAnonymous().substr(0, 8) + ".";
}
std::string prefixOfPlayer() {
    std::string whose = player()->player();
    return prefixOfDevice() + (whose.empty() ? "" : whose + ".");
}

// The names of those that were begun on this device, under whatever id it had, and that no store has answered.
JSONNode begun() { return JSON::objectOf(Prefs::getText(PurchaseJournal::begunKey)); }
void keepBegun(const JSONNode& names) {
    Prefs::setText(PurchaseJournal::begunKey, names.toString());
    Prefs::save();
}
void noteBegun(const std::string& name) {
    JSONNode names = begun();
    names[name] = 1;
    keepBegun(names);
}
void forgetBegun(const std::string& name) {
    if (JSONNode names = begun(); names.remove(name) != nullptr) keepBegun(names);
}

void setPref(const std::string& pref, const std::string& text) {
    if (auto data = player()) data->applyUDModifications({change(pref, text)}, {.mayWait = false});
}

}

// It was begun here by somebody else, and has never been in the progress that is here now, not even as one that was cancelled.
bool PurchaseJournal::isOfAnotherPlayer(const std::string& entry) {
    if (!player()) return false;
    size_t name = prefixOfDevice().size(); // whatever the id
    bool isBegun = begun().containsKey(entry);
    if (entry.size() < name || !(isBegun || entry.starts_with(prefixOfDevice()))) return false;
    std::string whose = entry.substr(name, entry.rfind('.') + 1 - name);
    // Several may have had no name yet.
    if (whose == prefixOfPlayer().substr(name) && !(whose.empty() && isBegun)) return false;
    return !isKnown(entry);
}

std::vector<PurchaseJournal::Entry> PurchaseJournal::entries() {
    std::vector<Entry> all;
    if (!player()) return all;
    for (auto& pref : D::i<AbstractGEManager>()->getModelManager()->getModels<PersistentPrefModel>())
        if (pref->name().starts_with(entryPrefix))
            if (auto entry = Entry::read(pref->name(), textOf(*pref))) all.push_back(std::move(*entry));
    std::ranges::stable_sort(all, {}, [](const Entry& entry) { return entry.bought.time; });
    return all;
}

// No device makes the name of another one, nor, after an older copy of its files was put back, one that it had before. Of two
// players of this device each has names of his own.
std::string PurchaseJournal::freeName() {
    auto models = D::i<AbstractGEManager>()->getModelManager();
    std::string ours = prefixOfPlayer();
    for (int64_t time = TimeUtils::getUnixTimeStamp();; time++)
        if (std::string name = ours + Text::toText(time); !models->getModel<PersistentPrefModel>(name))
            return name;
}

void PurchaseJournal::begin(const Purchase& purchase, Action<std::string> written) {
    auto data = player();
    if (!data || !purchase.product) return written("");
    auto& product = *purchase.product;
    Entry entry{.name = freeName(),
                .bought = {product.name(), {}, StorePrices::dollars(product), TimeUtils::getUnixTimeStamp()},
                .knowsGoods = product.applicableModificationsAvailable(),
                .together = purchase.claim.together};
    if (entry.knowsGoods) entry.bought.goods = product.applicableModifications();
    if (!purchase.claim.id.empty()) entry.together.push_back(change(purchase.claim.id, "1"));
    setPref(entry.name, entry.text());
    noteBegun(entry.name);
    running_[entry.bought.product] = entry.name;
    data->whenOnDisk({this, [this, name = entry.name, written](bool isWritten) {
                          if (!isWritten) cancel(name);
                          written(isWritten ? name : "");
                      }});
}

void PurchaseJournal::cancel(const std::string& name) {
    std::erase_if(running_, [&](auto& running) { return running.second == name; });
    auto entry = player() ? Entry::read(name, textOf(name)) : std::nullopt;
    if (entry && !entry->isPaid) setPref(name, "");
    forgetBegun(name);
}

void PurchaseJournal::keepOnlyOthers() {
    JSONNode names = begun();
    for (auto& name : names.getKeys())
        if (!isOfAnotherPlayer(name)) names.remove(name);
    keepBegun(names);
}

void PurchaseJournal::forgetOld() {
    for (auto& entry : entries())
        if (!entry.isPaid && entry.bought.time < TimeUtils::getUnixTimeStamp() - longestWait)
            cancel(entry.name);
}

// The product may be sold under another name by now: its entry knows better.
std::optional<PurchaseJournal::Entry> PurchaseJournal::findFor(const Delivery& delivery) const {
    std::optional<Entry> oldest;
    auto running = running_.find(delivery.product);
    for (auto& entry : entries()) {
        if (entry.isPaid) continue;
        if (!delivery.entry.empty()) {
            if (entry.name == delivery.entry) return entry;
            continue;
        }
        if (entry.bought.product != delivery.product) continue;
        if (running != running_.end() && running->second == entry.name) return entry;
        if (!oldest) oldest = entry;
    }
    return oldest;
}

std::string PurchaseJournal::productOf(const std::string& name) {
    auto entry = player() ? Entry::read(name, textOf(name)) : std::nullopt;
    return entry ? entry->bought.product : "";
}

void PurchaseJournal::deliver(const Delivery& delivery, Action<bool> saved) {
    if (delivery.transaction.empty()) // nobody could tell it from the next one
        DebugConsole::log("A delivery of " + delivery.product + " has no transaction", LogType::Error);
    if (delivery.transaction.empty() || !player()) return saved(false);
    StepletRunner::immortalInstance()->runSteplet(payWhenKnown(shared_from_this(), delivery, saved));
}

// Another device may have begun it a moment ago, so the server is asked anew, ever more seldom.
Steplet PurchaseJournal::payWhenKnown(std::shared_ptr<PurchaseJournal> journal, Delivery delivery,
                                      Action<bool> saved) {
    constexpr double pause = 2;
    auto data = Player::data();
    double end = Time::real() + (ModificationsSyncController::hasServer() ? patience : 0);
    double nextQuestion = 0, distance = pause;
    Awaited<bool> isAnswered;
    Action<bool> listener(isAnswered);
    data->modificationsFromServerSynced.add(listener);
    while (!journal->tryToPay(delivery, isAnswered.valueOr(false) || Time::real() >= end, saved)) {
        if (!isAnswered.valueOr(false) && Time::real() >= nextQuestion) {
            data->doModificationsSyncFromServer(false);
            nextQuestion = Time::real() + (distance *= 2);
        }
        co_yield RealSeconds{pause};
    }
    data->modificationsFromServerSynced.remove(listener);
}

// False: not yet.
bool PurchaseJournal::tryToPay(const Delivery& delivery, bool mayLackEntry, const Action<bool>& saved) {
    auto answer = [&](bool isThere) {
        isThere ? waitForDisk(saved) : saved(false);
        return true;
    };
    if (!player()) return answer(false);
    if (!textOf(markPrefix + delivery.transaction).empty()) return answer(true);
    if (isOfAnotherPlayer(delivery.entry)) {
        noteBegun(delivery.entry); // older versions of the game didn't do that
        return answer(false);
    }
    auto entry = findFor(delivery);
    // The store may have refused one that was paid all the same. Then nobody knows more than what is here.
    if (!entry && !mayLackEntry && !isKnown(delivery.entry)) return false;
    if (!entry || !entry->knowsGoods) {
        std::string name = entry ? entry->bought.product : delivery.product;
        auto product = D::i<AbstractGEManager>()->getModelManager()->getModel<ProductModel>(name);
        if (!product) return answer(false);
        if (!product->applicableModificationsAvailable()) return false;
        if (!entry)
            entry = Entry{.name = freeName(),
                          .bought = {.product = name, .dollars = StorePrices::dollars(*product)}};
        entry->bought.goods = product->applicableModifications();
        entry->knowsGoods = true;
    }
    return pay(delivery, *entry) && answer(true);
}

bool PurchaseJournal::pay(const Delivery& delivery, Entry entry) {
    ProductModel goods(0, entry.bought.product);
    goods.setModifications(entry.bought.goods);
    const std::string sale = markPrefix + delivery.transaction;
    Claim claim{.id = sale, .mark = sale, .together = entry.together, .mayWait = false};
    entry.isPaid = true;
    entry.isUnseen = !delivery.isAwaited;
    entry.bought.time = TimeUtils::getUnixTimeStamp();
    claim.together.push_back(change(entry.name, entry.text()));
    if (!Claims::pay(goods, claim)) return false;
    std::erase_if(running_, [&](auto& running) { return running.second == entry.name; });
    forgetBegun(entry.name);
    paid.raise(entry.bought);
    return true;
}

// The money is taken, so a full disk is no end: it is tried again until there is room.
void PurchaseJournal::waitForDisk(const Action<bool>& saved) {
    auto data = player();
    if (!data) return saved(false);
    data->whenOnDisk({this, [=, this](bool isSaved) {
                          if (isSaved) return saved(true);
                          constexpr double pause = 5;
                          StepletRunner::immortalInstance()->delayedCall(
                              {this, [=, this] { waitForDisk(saved); }}, pause, true);
                      }});
}

std::vector<PurchaseJournal::Bought> PurchaseJournal::purchases() const {
    std::vector<Bought> bought;
    for (auto& entry : entries())
        if (entry.isPaid) bought.push_back(entry.bought);
    return bought;
}

bool PurchaseJournal::hasOpen() const {
    return std::ranges::any_of(entries(), [](auto& entry) { return !entry.isPaid; });
}

bool PurchaseJournal::hasUnseen() const { return std::ranges::any_of(entries(), &Entry::isUnseen); }

std::vector<PurchaseJournal::Bought> PurchaseJournal::takeUnseen() {
    std::vector<Bought> unseen;
    for (auto& entry : entries()) {
        if (!std::exchange(entry.isUnseen, false)) continue;
        unseen.push_back(entry.bought);
        setPref(entry.name, entry.text());
    }
    return unseen;
}

}
