// Refuses to save or delete anything.
#pragma once

#include "data/providers/BaseModelProvider.h"

namespace game {

// Answers a save or a deletion at once, without going to the base: true when there was nothing to
// write, as with an empty map, false as soon as one type has models.
class ReadOnlyModelProvider : public BaseModelProvider {
public:
    using BaseModelProvider::BaseModelProvider;

protected:
    void processSaveRequest(const ModelMap& models, SavingAnswer answer) override { answer(isEmpty(models)); }
    void processDeleteRequest(const ModelMap& models, SavingAnswer answer) override {
        answer(isEmpty(models));
    }

private:
    static bool isEmpty(const ModelMap& models) {
        return std::ranges::all_of(models, [](auto& entry) { return entry.second.empty(); });
    }
};

}
