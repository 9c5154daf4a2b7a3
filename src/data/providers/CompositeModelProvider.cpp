/*
 * Splits a request among the providers and joins their answers into one. `split` turns the map by
 * type into a map by provider, and `Answers` collects what comes back until the last part is in.
 * Loading merges the lists; saving and deleting share `write`, which reduces the results to one
 * bool.
 */
#include "data/providers/CompositeModelProvider.h"

namespace game {

CompositeModelProvider::CompositeModelProvider(const Providers& providers) {
    for (auto& [type, provider] : providers) providers_[type] = {provider};
}

void CompositeModelProvider::addProvider(const std::shared_ptr<AbstractModelProvider>& provider) {
    // Appends, so a type can get several providers here, while the constructor gives it one.
    for (const Type* type : provider->supportedTypes()) providers_[type].push_back(provider);
}

std::vector<const Type*> CompositeModelProvider::supportedTypes() const {
    std::vector<const Type*> types;
    for (auto& [type, providers] : providers_) types.push_back(type);
    return types;
}

std::shared_ptr<const AbstractModelProviderStrategy> CompositeModelProvider::getStrategyForType(
    const Type& type) const {
    auto providers = providers_.find(&type);
    if (providers == providers_.end()) return nullptr;
    // A known type has at least one provider, so this catches two or more.
    if (size_t count = providers->second.size(); count != 1)
        throw Error(Text::format("Unable to get strategy for type {0} because it has {1} providers",
                                 type.fullName(), count));
    return providers->second.front()->getStrategyForType(type);
}

// What each provider has to do of a request. What nobody stores goes to null.
template<class Request>
OrderedMap<std::shared_ptr<AbstractModelProvider>, Request> CompositeModelProvider::split(
    const Request& request) const {
    // If P and Q store type A, P also stores B and nobody stores C, then P gets A and B, Q gets A,
    // and null gets C.
    OrderedMap<std::shared_ptr<AbstractModelProvider>, Request> parts;
    for (auto& [type, content] : request) {
        auto providers = providers_.find(type);
        if (providers == providers_.end())
            parts[nullptr][type] = content;
        else
            for (auto& provider : providers->second) parts[provider][type] = content;
    }
    return parts;
}

namespace {

// Collects the answers of all parts of a request; the last one completes it.
template<class Part> class Answers : public std::enable_shared_from_this<Answers<Part>> {
public:
    using Complete = std::function<void(const std::vector<Part>&)>;

    Answers(size_t count, Complete complete)
        : parts_(count), waiting_(count), complete_(std::move(complete)) {
        // Without parts no answer would come to complete the request.
        if (count == 0) complete_(parts_);
    }
    // To be called once per part. The place is taken now, so results keep the order of the parts
    // however they arrive. The full count is set beforehand, so an immediate answer can't complete
    // the request early: of 3 parts, the first leaves 2 waiting.
    auto next() {
        return [self = this->shared_from_this(), place = next_++](const Part& part) {
            self->parts_[place] = part;
            if (--self->waiting_ == 0) self->complete_(self->parts_);
        };
    }

private:
    std::vector<Part> parts_;
    size_t waiting_, next_ = 0;
    Complete complete_;
};

}

void CompositeModelProvider::processLoadRequest(const ModelFilters& filters, LoadingAnswer answer) {
    auto parts = split(filters);
    ModelMap unknown;
    // Types that nobody stores are answered with an empty list. The lookup creates the null entry
    // if it is absent, so it must be erased before the parts are counted and called.
    for (auto& [type, filter] : parts[nullptr]) unknown[type];
    parts.erase(nullptr);
    auto answers = std::make_shared<Answers<std::optional<ModelMap>>>(parts.size(), [=](auto& loaded) {
        ModelMap all = unknown;
        // Lists of one type are joined without a check for duplicates: 3 models from one provider
        // and 2 from another give 5.
        for (auto& models : loaded)
            if (models)
                for (auto& [type, list] : *models)
                    all[type].insert(all[type].end(), list.begin(), list.end());
        answer(all);
    });
    for (auto& [provider, part] : parts) provider->beginLoadModels(part, answers->next());
}

// Parts are begun whatever the others answer, so after a false some providers may have saved.
template<class Begin>
void CompositeModelProvider::write(const ModelMap& models, const SavingAnswer& answer, Begin begin) {
    auto parts = split(models);
    auto answers = std::make_shared<Answers<bool>>(
        parts.size(), [answer](auto& saved) { answer(std::ranges::find(saved, false) == saved.end()); });
    for (auto& [provider, part] : parts) {
        // Models that nobody stores make the request fail, but an empty list loses nothing and
        // counts as saved.
        if (provider)
            (*provider.*begin)(part, answers->next());
        else
            answers->next()(std::ranges::all_of(part, [](auto& entry) { return entry.second.empty(); }));
    }
}

void CompositeModelProvider::processSaveRequest(const ModelMap& models, SavingAnswer answer) {
    write(models, answer, &AbstractModelProvider::beginSaveModels);
}
void CompositeModelProvider::processDeleteRequest(const ModelMap& models, SavingAnswer answer) {
    write(models, answer, &AbstractModelProvider::beginDeleteModels);
}

}
