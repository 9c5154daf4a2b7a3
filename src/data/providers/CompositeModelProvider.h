// Several stores as one: each type is asked of, and written to, every provider that was given for it. A provider that
// can't be read only lacks its types; saving succeeds when all have saved.
#pragma once

#include "data/providers/AbstractModelProvider.h"

namespace game {

class CompositeModelProvider : public AbstractModelProvider {
public:
    using Providers = OrderedMap<const Type*, std::shared_ptr<AbstractModelProvider>>;

    explicit CompositeModelProvider(const Providers& providers = {});
    // For all types that it supports.
    void addProvider(const std::shared_ptr<AbstractModelProvider>& provider);

    std::vector<const Type*> supportedTypes() const override;
    // Throws for a type that several providers store.
    std::shared_ptr<const AbstractModelProviderStrategy> getStrategyForType(const Type& type) const override;

protected:
    void processLoadRequest(const ModelFilters& modelTypesAndFilters, LoadingAnswer answer) override;
    void processSaveRequest(const ModelMap& models, SavingAnswer answer) override;
    void processDeleteRequest(const ModelMap& models, SavingAnswer answer) override;

private:
    template<class Request>
    OrderedMap<std::shared_ptr<AbstractModelProvider>, Request> split(const Request& request) const;

    template<class Begin> void write(const ModelMap& models, const SavingAnswer& answer, Begin begin);

    OrderedMap<const Type*, std::vector<std::shared_ptr<AbstractModelProvider>>> providers_;
};

}
