#include "data/sync/ProgressJoiner.h"

#include "core/registry/Subclasses.h"
#include "core/steplets/TimeUtils.h"
#include "data/entities/Resources.h"
#include "data/prefs/PersistentPrefModel.h"
#include "data/resources/ResourceUserData.h"

namespace game {

DESCRIBE(ProgressKnowledge) { (void)d; }

namespace {

using Resource = ResourceUserData;

// Each device has its own, or they follow from others.
bool isJoined(const GEUserData& userData, const GEUDField& field) {
    static const std::set<std::string_view> own = {
        Resource::valueFieldName,          Resource::forgivenFieldName,
        Resource::droppedFieldName,        Resource::infiniteSeenFieldName,
        Resource::infiniteUptimeFieldName, Resource::lastChangeValueTimeFieldName};
    return !dynamic_cast<const Resource*>(&userData) || !own.contains(field.name());
}

UDModification::Pointer change(const GEUserData& userData, const GEUDField& field, UDChange change,
                               int64_t time) {
    auto model = userData.model();
    auto made = UDModification::createUDModification(Type::of(*model), model->name(), field.name(), change);
    made->applyTime = time;
    return made;
}

}

ProgressJoiner::ProgressJoiner(const UserDatas& device, bool hasComeFromAccounts)
    : experts_(Subclasses<ProgressKnowledge>::make()), device_(facts()),
      hasComeFromAccounts_(hasComeFromAccounts) {
    for (auto& userData : device) {
        if (auto* resource = dynamic_cast<const Resource*>(userData.get()))
            amounts_[userData->model().get()] = resource->value();
        for (const GEUDField* field : userData->fields()) {
            if (field->isDefault()) continue;
            auto* number = dynamic_cast<const GEUDFieldNumeric*>(field);
            auto* text = dynamic_cast<const GEUDFieldString*>(field);
            fields_[{userData->model().get(), field->name()}] = {
                number ? number->value() : 0, text ? text->value() : "", field->lastModificationTime()};
        }
    }
}

ProgressFacts ProgressJoiner::facts() const {
    ProgressFacts facts;
    for (auto& expert : experts_) expert->tell(facts);
    return facts;
}

bool ProgressJoiner::isDeviceFurther(const ProgressFacts& account) const {
    auto way = [](auto& facts) { return std::pair(facts.levelsWithStar.size(), facts.paidQuests.size()); };
    return hasComeFromAccounts_ || way(device_) > way(account);
}

UDModifications ProgressJoiner::changes(const UserDatas& account) const {
    ProgressFacts accounts = facts();
    bool isDeviceFurther = this->isDeviceFurther(accounts);
    UDModifications changes, amounts; // these last: there may be more room by then
    for (auto& userData : account) {
        for (const GEUDField* field : userData->fields()) {
            auto device = fields_.find({userData->model().get(), field->name()});
            if (device == fields_.end() || !isJoined(*userData, *field)) continue;
            if (auto* number = dynamic_cast<const GEUDFieldNumeric*>(field))
                addNumber(*userData, *number, device->second, changes);
            else
                addText(*userData, dynamic_cast<const GEUDFieldString&>(*field), device->second,
                        isDeviceFurther, changes);
        }
        if (auto* resource = dynamic_cast<const Resource*>(userData.get())) {
            auto device = amounts_.find(userData->model().get());
            int had = device == amounts_.end() ? 0 : device->second;
            if (int more = amount(*resource, accounts, had) - resource->value())
                amounts.push_back(change(*userData, *userData->field(Resource::valueFieldName),
                                         {.delta = more}, TimeUtils::getUnixTimeStamp()));
        }
    }
    std::ranges::move(amounts, std::back_inserter(changes));
    return changes;
}

void ProgressJoiner::addNumber(const GEUserData& account, const GEUDFieldNumeric& field, const Stored& device,
                               UDModifications& changes) const {
    bool isLatest = field.strategy() == SyncStrategy::LastChange;
    if (field.value() == device.number) return;
    if (isLatest ? field.lastModificationTime() < device.time : field.value() < device.number)
        changes.push_back(change(account, field,
                                 field.strategy() == SyncStrategy::Delta
                                     ? UDChange{.delta = device.number - field.value()}
                                     : UDChange{.value = device.number},
                                 isLatest ? device.time : TimeUtils::getUnixTimeStamp()));
}

void ProgressJoiner::addText(const GEUserData& account, const GEUDFieldString& field, const Stored& device,
                             bool isDeviceFurther, UDModifications& changes) const {
    auto model = account.model();
    auto joined = UDModification::createStringUDModification(Type::of(*model), model->name(), field.name(),
                                                             device.text);
    joined->applyTime = device.time;
    std::optional<std::string> text;
    if (dynamic_cast<const PersistentPrefUserData*>(&account))
        for (auto& expert : experts_)
            if (!text) text = expert->join(model->name(), field.value(), device.text, isDeviceFurther);
    if (text) {
        joined->string_value = *text;
        joined->applyTime = std::max(device.time, field.lastModificationTime());
    } else {
        joined = account.preprocessModification(joined, true);
    }
    if (joined->string_value != field.value() && joined->applyTime >= field.lastModificationTime())
        changes.push_back(joined);
}

int ProgressJoiner::amount(const Resource& account, const ProgressFacts& accounts, int device) const {
    std::string name = account.model()->name();
    if (name == device_.starResource) return stars(accounts, account.value(), device);
    using Parts = std::map<std::string, int>;
    auto partsOf = [&](const ProgressFacts& facts) {
        auto found = facts.bought.find(name);
        return found == facts.bought.end() ? Parts() : found->second;
    };
    auto left = [](const Parts& parts, int most) {
        int sum = 0;
        for (auto& [part, amount] : parts) sum += amount;
        return std::clamp(sum, 0, std::max(0, most));
    };
    Parts bought = partsOf(accounts), devices = partsOf(device_);
    int accountsBought = left(bought, account.value()), devicesBought = left(devices, device);
    int accountsOwn = account.value() - accountsBought, devicesOwn = device - devicesBought;
    for (auto& [part, amount] : devices) {
        int& known = bought.emplace(part, amount).first->second;
        known = std::min(known, amount);
    }
    int both = left(bought, accountsBought + devicesBought);
    if (hasComeFromAccounts_) return devicesOwn + both;
    // What each player begins with is no reason to install the game again.
    if (name == Resources::goldResourceName && !hasWonLevels()) devicesOwn = 0;
    return std::max(accountsOwn, devicesOwn) + both;
}

int ProgressJoiner::stars(const ProgressFacts& accounts, int accountsStars, int devicesStars) const {
    bool isDeviceFurther = this->isDeviceFurther(accounts);
    auto& further = isDeviceFurther ? device_ : accounts;
    auto& other = isDeviceFurther ? accounts : device_;
    int64_t stars = isDeviceFurther ? devicesStars : accountsStars;
    for (auto& level : other.levelsWithStar) stars += !further.levelsWithStar.contains(level);
    for (auto& [quest, price] : other.paidQuests)
        if (!further.paidQuests.contains(quest)) stars -= price;
    return int(std::max<int64_t>(0, stars));
}

}
