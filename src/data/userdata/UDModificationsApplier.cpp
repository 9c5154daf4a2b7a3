/*
 * Brings modifications into user data in two passes: the first gathers them with their collateral
 * ones, the second applies them one by one. For each, the entity is found or made, the
 * modification is preprocessed and, if it came from the server, joined with the text that is here,
 * and then a number or a text is set. What the server still has to learn goes to unsent_, and the
 * user data concerned are collected for the caller. With serverSync there is no clamping, no
 * collateral change and no new time stamp.
 */
#include "data/userdata/UDModificationsApplier.h"

#include "core/log/DebugConsole.h"
#include "core/registry/Subclasses.h"
#include "core/steplets/TimeUtils.h"
#include "data/prefs/PersistentPrefModel.h"
#include "data/resources/Gift.h"
#include "data/sync/ProgressKnowledge.h"

namespace game {

// The id goes before the name, and the name is used only when there is no id.
std::shared_ptr<GEModel> UDModificationsApplier::findModel(const UDModification& modification) const {
    if (!modification.modelType) return nullptr;
    if (modification.model_id) return models_->getModelById(*modification.modelType, *modification.model_id);
    return models_->getModelByName(*modification.modelType, modification.model_name_id);
}

// Makes an entity only if a user data type is registered for its type, and gives it user data at
// once, as apply drops a modification whose model has none. Without an id the model is made with
// -1.
std::shared_ptr<GEModel> UDModificationsApplier::createModel(const UDModification& modification) const {
    const Type* type = modification.modelType;
    auto userDataType = userDataTypes_.find(type);
    if (userDataType == userDataTypes_.end()) {
        DebugConsole::log("Failed to get userdata type for model type " + modification.model_name(),
                          LogType::Error);
        return nullptr;
    }
    std::optional<std::string> description;
    // Only in a creating modification is string_value the description; otherwise it is the new
    // text of a field.
    if (modification.isModelCreatingModification()) description = modification.string_value;
    auto model = models_->createModel(*type, modification.model_id.value_or(-1), modification.model_name_id,
                                      description);
    if (model) GEUserData::create(*userDataType->second, *model);
    return model;
}

// Preferences count even without an entity, as apply makes one at their first change.
bool UDModificationsApplier::isApplicable(const UDModification& modification) const {
    return findModel(modification) || modification.isModelCreatingModification() ||
           modification.modelType == &Type::of<PersistentPrefModel>();
}

UDModificationsApplier::UserDatas UDModificationsApplier::apply(const UDModifications& modifications,
                                                                const UDApplyOptions& options) const {
    UDModifications all;
    std::vector<std::shared_ptr<ResourceUserData>> resources;
    for (auto& modification : modifications) {
        if (!modification) continue;
        all.push_back(modification);
        auto model = findModel(*modification);
        if (auto resource =
                std::dynamic_pointer_cast<ResourceUserData>(model ? model->userData() : nullptr)) {
            // Clamping is on only while local changes are applied. The resources are remembered so
            // that it can be turned off again at the end.
            resource->setAutoClamp(!options.serverSync);
            resources.push_back(std::move(resource));
        }
    }
    // The count is taken beforehand, so modifications that are added behind the end bring no
    // collateral ones of their own: with 2 given and 1 added, the loop ends after 2, and then all
    // 3 are applied.
    if (!options.serverSync)
        for (size_t i = 0, count = all.size(); i < count; i++) {
            auto model = all[i]->isModelCreatingModification() ? nullptr : findModel(*all[i]);
            auto modification = all[i]; // the list may move
            if (model && model->userData()) model->userData()->addCollateralModifications(*modification, all);
        }

    UserDatas changed;
    // An error must not leave this loop, or the resources would stay clamped.
    for (auto& modification : all) guarded([&] { apply(modification, options, changed); });
    for (auto& resource : resources) resource->setAutoClamp(false);
    return changed;
}

void UDModificationsApplier::apply(std::shared_ptr<UDModification> modification,
                                   const UDApplyOptions& options, UserDatas& changed) const {
    // Only a local change gets the present time. One from the server, or one that brings a time to
    // be kept, stays as it is.
    if (!options.serverSync && !options.timestampFromModification)
        modification->applyTime = TimeUtils::getUnixTimeStamp();

    bool isCreating = modification->isModelCreatingModification();
    // A local creation goes straight to making an entity. One from the server first looks for an
    // entity that is already there and takes that.
    auto model = isCreating && !options.serverSync ? nullptr : findModel(*modification);
    if (!model && (isCreating || modification->modelType == &Type::of<PersistentPrefModel>()))
        model = createModel(*modification);
    if (!model || !model->userData()) {
        DebugConsole::log(Text::format("don't find geModel! modification.Id:{0}", modification->id),
                          LogType::Warning);
        return;
    }
    auto userData = model->userData();
    // The modification may have come with an id alone; join and unsent_ get it with the entity's
    // name.
    modification->model_name_id = model->name();
    if (!isCreating) {
        // This may give back another modification, so all that follows works with the result. It
        // comes before join, which compares the text.
        modification = userData->preprocessModification(modification, options.serverSync);
        if (options.serverSync) modification = join(*userData, modification);
        if (model->isNonSynced()) modification->doNotSync = true;
        // A clock that was set back must not make the player's changes too old to count.
        GEUDField* field = userData->field(modification->field_name);
        // If the field was last changed at 1000 and the clock now says 900, the change counts as
        // made at 1000.
        if (field && !options.serverSync && !options.timestampFromModification)
            modification->applyTime = std::max(modification->applyTime, field->lastModificationTime());
        auto gift = std::dynamic_pointer_cast<Gift>(modification);
        if (gift) {
            // When the gift isn't to be taken, the field stays as it is and the user data isn't
            // reported as changed.
            if (!unsent_.takeGift(*gift)) return;
            gift->doNotSync = true; // it is noted
        }
        // Numbers are noted in setNumber, which knows the value before the change, so this branch
        // must not reach the storing below.
        if (!modification->isString) {
            setNumber(*userData, *modification, options.serverSync, bool(gift));
            changed.insert(std::move(userData));
            return;
        }
        // With overwrite the text gets the present time, whatever time the modification carries.
        userData->setStringValue(modification->field_name, modification->string_value,
                                 options.overwrite ? TimeUtils::getUnixTimeStamp() : modification->applyTime);
    }
    // Only creations and texts get here.
    if (!modification->doNotSync) unsent_.storeModification(*modification);
    changed.insert(std::move(userData));
}

// The server has to learn what came of the two, unless that is what it knows as the last one.
UDModification::Pointer UDModificationsApplier::join(const GEUserData& userData,
                                                     UDModification::Pointer received) const {
    static const auto experts = Subclasses<ProgressKnowledge>::make();
    auto* pref = dynamic_cast<const PersistentPrefUserData*>(&userData);
    // Only preferences are joined, and only if there is a text of their own here that differs from
    // the received one.
    if (!pref || pref->data.isDefault() || pref->data.value() == received->string_value) return received;
    // Pairs compare by time first and by text when the times are equal, so the order doesn't
    // depend on which one was here: of (100, "b") and (100, "a") the second is the earlier.
    std::pair earlier(pref->data.lastModificationTime(), pref->data.value()),
        later(received->applyTime, received->string_value);
    if (later < earlier) std::swap(earlier, later);
    // The first expert that gives a text decides. If none does, the received modification stays as
    // it came.
    for (auto& expert : experts) {
        auto text = expert->joinTexts(received->model_name_id, later.second, earlier.second);
        if (!text) continue;
        auto joined = std::make_shared<UDModification>(*received);
        joined->string_value = *text;
        // The joined text takes the later of the two times.
        joined->applyTime = later.first;
        joined->doNotSync = *text == later.second;
        return joined;
    }
    return received;
}

// A gift is the same change on all devices, so it counts whole also where there is no room for it.
void UDModificationsApplier::setNumber(GEUserData& userData, const UDModification& modification,
                                       bool serverSync, bool isGift) const {
    auto* field = dynamic_cast<GEUDFieldNumeric*>(userData.field(modification.field_name));
    // The old value has to be read before setIntValue changes it, as the storage gets it together
    // with the field as it is afterwards. Without a numeric field of that name nothing is noted.
    int64_t before = field ? field->value() : 0;
    userData.setIntValue(modification.field_name, modification.change, modification.applyTime, serverSync,
                         isGift);
    if (field && !modification.doNotSync) unsent_.storeModification(modification, *field, before);
}

// Tests the changes against the present values without applying any, so each is judged alone, not
// on top of those before it. It stops at the first that fails, and a missing entity or missing
// user data counts as a failure. An empty list passes.
bool UDModificationsApplier::check(const UDModifications& modifications) const {
    return std::ranges::all_of(modifications, [&](auto& modification) {
        auto model = findModel(*modification);
        if (model && model->userData())
            return model->userData()->checkValueOnOutOfRange(modification->field_name, modification->change);
        DebugConsole::log(Text::format("don't find geModel! modification.Id:{0}", modification->id),
                          LogType::Warning);
        return false;
    });
}

}
