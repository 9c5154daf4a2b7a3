/*
 * Turns one request for models into one answer: the server's JSON, or, after a failure, either an
 * empty Value or another request a retryInterval later.
 */
#include "data/spare/AllGEModels_Server_StorageDriver.h"

#include "core/steplets/StepletRunner.h"

namespace game {

void AllGEModels_Server_StorageDriver::beginLoadData(const ModelFilters& wanted, Action<Value> answer) {
    loadAllModels_([=](const JSONNode& json) { answer(Value(json)); },
                   {this, [=, this] {
                        // Without retries the caller still gets an answer.
                        if (!retryOnLoadingFail_) return answer(Value());
                        StepletRunner::immortalInstance()->delayedCall(
                            {this, [=, this] { beginLoadData(wanted, answer); }}, retryInterval, true);
                    }});
}

}
