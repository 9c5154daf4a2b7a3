/*
 * Queues requests so that one is served at a time. The `begin` methods wrap the caller's answer
 * with `finishing` and add a job; calling that answer removes the job and starts the next. Until
 * then the front of `jobs_` stands for the running request.
 */
#include "data/providers/AbstractModelProvider.h"

namespace game {

void AbstractModelProvider::add(Job job) {
    jobs_.push_back(std::move(job));
    // With more than one, a request is running, and its answer will start this one.
    if (jobs_.size() == 1) serveFirst();
}

void AbstractModelProvider::serveFirst() {
    // Moved out, because an immediate answer pops the queue while the job still runs.
    Job job = std::move(jobs_.front()); // its place is taken until the answer
    job();
}

// Answers the caller, then serves the next request. Keeps the provider alive until then.
template<class Answer> auto AbstractModelProvider::finishing(Answer answer) {
    return [self = shared_from_this(), answer = std::move(answer)](const auto& result) {
        // Guarded, so that a caller's exception can't stall the queue. Requests made inside the
        // answer wait, since the old job still has its place.
        guarded([&] { answer(result); });
        self->jobs_.pop_front();
        if (!self->jobs_.empty()) self->serveFirst();
    };
}

void AbstractModelProvider::beginLoadModels(ModelFilters modelTypesAndFilters, LoadingAnswer answer) {
    add([this, filters = std::move(modelTypesAndFilters), answer = finishing(std::move(answer))] {
        processLoadRequest(filters, answer);
    });
}

void AbstractModelProvider::beginSaveModels(ModelMap models, SavingAnswer answer) {
    add([this, models = std::move(models), answer = finishing(std::move(answer))] {
        processSaveRequest(models, answer);
    });
}

void AbstractModelProvider::beginDeleteModels(ModelMap models, SavingAnswer answer) {
    add([this, models = std::move(models), answer = finishing(std::move(answer))] {
        processDeleteRequest(models, answer);
    });
}

}
