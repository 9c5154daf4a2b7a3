#include "data/providers/AbstractModelProvider.h"

namespace game {

void AbstractModelProvider::add(Request request) {
    requests_.push_back(std::move(request));
    if (requests_.size() == 1) Request(requests_.front())();
}

// Answers the caller, then serves the next request. Keeps the provider alive until then.
template<class Answer> auto AbstractModelProvider::finishing(Answer answer) {
    return [self = shared_from_this(), answer = std::move(answer)](const auto& result) {
        guarded([&] { answer(result); });
        self->requests_.pop_front();
        if (!self->requests_.empty()) Request(self->requests_.front())();
    };
}

void AbstractModelProvider::BeginLoadModels(ModelFilters modelTypesAndFilters, LoadingAnswer answer) {
    add([this, filters = std::move(modelTypesAndFilters), answer = finishing(std::move(answer))] {
        ProcessLoadRequest(filters, answer);
    });
}

void AbstractModelProvider::BeginSaveModels(ModelMap models, SavingAnswer answer) {
    add([this, models = std::move(models), answer = finishing(std::move(answer))] {
        ProcessSaveRequest(models, answer);
    });
}

void AbstractModelProvider::BeginDeleteModels(ModelMap models, SavingAnswer answer) {
    add([this, models = std::move(models), answer = finishing(std::move(answer))] {
        ProcessDeleteRequest(models, answer);
    });
}

}
