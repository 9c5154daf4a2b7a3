/*
 * Turns a list of modifications into views. The product methods pick a list and pass it to the
 * list overload, which calls the single overload for each part; that one works out the amount,
 * finds a factory and lets it make the view. Unlimited resources are looked up among their own
 * factories first, then among the ordinary ones, and at last otherFactory is taken. The overloads
 * are virtual, so a derived map can replace any of these steps.
 */
#include "goods/views/ResourceViewFactoryMap.h"

#include "core/log/DebugConsole.h"
#include "core/steplets/TimeUtils.h"
#include "data/resources/ResourceModel.h"
#include "data/resources/ResourceUserData.h"
#include "engine/base/Text.h"

namespace game {

DESCRIBE(ResourceViewFactoryMap) {
    d.base<Scriptlet>();
    d.field("_resourceViewFactories", &ResourceViewFactoryMap::resourceViewFactories);
    d.field("infiniteResourceViewFactories", &ResourceViewFactoryMap::infiniteResourceViewFactories);
    d.field("otherFactory", &ResourceViewFactoryMap::otherFactory);
    d.field("commonCounterForUnlims", &ResourceViewFactoryMap::commonCounterForUnlims);
}

void ResourceViewFactoryMap::onCreate() {
    // buildProductRewardView() may have done it already, when it was called before this.
    if (!isInitialized_) initialize();
}

void ResourceViewFactoryMap::initialize() {
    for (auto* factories : {&resourceViewFactories, &infiniteResourceViewFactories})
        for (auto& factory : *factories)
            if (factory) factory->node()->setActive(false);
    if (otherFactory) otherFactory->node()->setActive(false);
    if (commonCounterForUnlims) commonCounterForUnlims->setActive(false);
    isInitialized_ = true;
}

Ref<ResourceViewFactory> ResourceViewFactoryMap::getFactory(const std::string& resource,
                                                            const Factories& factories) {
    if (resource.empty()) throw std::invalid_argument("key");
    // Searched from the end, so a later factory replaces an earlier one for the same resource.
    // Empty entries are skipped.
    auto found = std::find_if(factories.rbegin(), factories.rend(),
                              [&](auto& factory) { return factory && factory->resourceName == resource; });
    return found == factories.rend() ? nullptr : *found;
}

bool ResourceViewFactoryMap::hasFactoryFor(const std::string& resource) const {
    return getFactory(resource, resourceViewFactories) || getFactory(resource, infiniteResourceViewFactories);
}

// Above a day whole days, above an hour whole hours, above a minute whole minutes.
static int64_t inLargestUnit(int64_t seconds) {
    // The comparison is strict, so exactly one day stays in hours: 86400 gives 24, 90000 gives 1,
    // and 60 stays 60 seconds. The rest is dropped.
    for (int unit : {TimeUtils::daySeconds, TimeUtils::hourSeconds, TimeUtils::minuteSeconds})
        if (seconds > unit) return seconds / unit;
    return seconds;
}

Ref<ResourceView> ResourceViewFactoryMap::buildModificationView(const UDModification& part,
                                                                const Ref<SceneNode>& parent,
                                                                const Colouring& colour) {
    // A part without a type is passed over silently; the refusals below leave a warning in the
    // log.
    if (!part.modelType) return {};
    auto refuse = [](const std::string& why) {
        DebugConsole::log(why, LogType::Warning);
        return Ref<ResourceView>();
    };
    if (!part.modelType->isA(Type::of<ResourceModel>()))
        return refuse(Text::format("modelType({0}) is not resource", part.modelType->name()));
    auto& resource = part.model_name_id;
    // Must come before getFactory(), which throws on an empty name.
    if (resource.empty()) return refuse("model_name_id is null");

    // A set value goes before a delta; with neither the amount is 0.
    auto amount = part.change.value.value_or(part.change.delta.value_or(0));
    Ref<ResourceViewFactory> factory;
    bool isUnlimited = part.field_name == ResourceUserData::infiniteUntilFieldName;
    if (isUnlimited) {
        // A value is the moment when it ends, so the time of applying is taken off to get the
        // seconds left: 1003600 applied at 1000000 gives 3600. A negative applyTime means now. A
        // delta is a duration already and stays as it is.
        if (part.change.value.value_or(0) > 0) // its end
            amount -= part.applyTime >= 0 ? part.applyTime : TimeUtils::getUnixTimeStamp();
        factory = getFactory(resource, infiniteResourceViewFactories);
        // The ordinary factories get a plain number, so 7200 seconds are passed on as 2. A factory
        // for unlimited ones gets the seconds.
        if (!factory) amount = inLargestUnit(amount);
    }
    if (!factory) factory = getFactory(resource, resourceViewFactories);
    if (!factory) factory = otherFactory;
    if (!factory) return {};
    constexpr int64_t most = std::numeric_limits<int>::max();
    // Clamped while still 64 bits wide, as the cast could change a larger number: 3000000000
    // becomes 2147483647.
    auto view = factory->createResourceView(resource, parent, int(std::clamp(amount, -most, most)), colour);
    if (isUnlimited && commonCounterForUnlims) commonCounterForUnlims->setActive(true);
    return view;
}

ResourceViewFactoryMap::Views ResourceViewFactoryMap::buildModificationView(const UDModifications& parts,
                                                                            const Ref<SceneNode>& parent,
                                                                            const Colouring& colour) {
    Views views;
    // Missing parts and absent views are left out, so the result can be shorter than the list, and
    // its indexes need not match.
    for (auto& part : parts)
        if (auto view = part ? buildModificationView(*part, parent, colour) : nullptr) views.push_back(view);
    return views;
}

ResourceViewFactoryMap::Views ResourceViewFactoryMap::buildPriceView(
    const std::shared_ptr<ProductModel>& product, const Ref<SceneNode>& parent, const Colouring& colour) {
    return buildModificationView(product->inGameCurrencyModifications, parent, colour);
}

ResourceViewFactoryMap::Views ResourceViewFactoryMap::buildProductRewardView(
    const std::shared_ptr<ProductModel>& product, const Ref<SceneNode>& parent, const Colouring& colour) {
    // A map used as a template may not have been created yet, and its factories' nodes must be
    // hidden all the same.
    if (!isInitialized_) initialize();
    if (!product) return {};
    return buildModificationView(product->applicableModificationsAvailable()
                                     ? product->applicableModifications()
                                     : product->modifications(),
                                 parent ? parent : node(), colour);
}

}
