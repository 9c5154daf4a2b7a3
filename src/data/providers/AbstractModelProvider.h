// Where the models of some types are stored. Requests are served one after the other; each one is answered once, on
// the main thread, maybe before the call returns. Main thread only.
#pragma once

#include "data/entities/ModelsByType.h"
#include "data/providers/AbstractModelProviderStrategy.h"
#include "engine/base/Value.h"

namespace game {

// The types that are wanted, each with what its store may need to know to choose among the models.
using ModelFilters = OrderedMap<const Type*, Value>;

class AbstractModelProvider : public std::enable_shared_from_this<AbstractModelProvider> {
public:
    using LoadingAnswer = Action<std::optional<ModelMap>>; // nothing: the store can't be read
    using SavingAnswer = Action<bool>;

    virtual ~AbstractModelProvider() = default;

    virtual std::vector<const Type*> supportedTypes() const = 0;
    // Null when the provider has none for this type.
    virtual std::shared_ptr<const AbstractModelProviderStrategy> getStrategyForType(const Type&) const {
        return nullptr;
    }

    void beginLoadModels(ModelFilters modelTypesAndFilters, LoadingAnswer answer);
    void beginSaveModels(ModelMap models, SavingAnswer answer);
    void beginDeleteModels(ModelMap models, SavingAnswer answer);

protected:
    // Each must call its answer exactly once.
    virtual void processLoadRequest(const ModelFilters& modelTypesAndFilters, LoadingAnswer answer) = 0;
    virtual void processSaveRequest(const ModelMap& models, SavingAnswer answer) = 0;
    virtual void processDeleteRequest(const ModelMap& models, SavingAnswer answer) = 0;

private:
    using Job = std::function<void()>;
    void add(Job job);
    void serveFirst();
    template<class Answer> auto finishing(Answer answer);

    std::deque<Job> jobs_; // the first one is being served
};

}
