/*
 * Ends objects in two steps: end() marks one absent and lists it, and freeEnded() deletes it once
 * no running code, and no bound action that still counts, needs its memory. The record is counted
 * separately and goes with its last handle.
 */
#include "engine/base/Object.h"

namespace engine {

namespace {

// Deep below zero, so that hold() refuses it and a few steps up or down can't bring it back.
constexpr int freed = std::numeric_limits<int>::min() / 2;

struct Ended {
    Object* object;
    bool bindingsCount;
};

std::vector<Ended>& endedObjects() {
    static auto* list = new std::vector<Ended>; // never destroyed: objects may end while the program does
    return *list;
}

}

void ObjectRecord::dropHandle() {
    if (handles_.fetch_sub(1, std::memory_order_acq_rel) == 1) delete this;
}

bool ObjectRecord::hold() {
    int now = runners_.load(std::memory_order_relaxed);
    while (now >= 0)
        if (runners_.compare_exchange_weak(now, now + 1, std::memory_order_acquire)) return true;
    return false;
}

Object::Object() : record_(new ObjectRecord(this)) {}

Object::~Object() {
    record_->present_ = false;
    record_->runners_ = freed;
    record_->object_ = nullptr;
    record_->dropHandle();
}

void Object::end(Object* object) {
    // Only the first call gets past this, so an object is never listed, and deleted, twice.
    if (!object->record_->present_.exchange(false)) return;
    endedObjects().push_back({object, true});
}

bool Object::freeEnded() {
    auto& ended = endedObjects();
    std::vector<Object*> free;
    std::erase_if(ended, [&](const Ended& entry) {
        ObjectRecord& record = *entry.object->record_;
        if (entry.bindingsCount && record.binders_ > 0) return false;
        int nobody = 0;
        // Checks for runners and shuts out new ones in one atomic step; a hold() can't slip in
        // between.
        if (!record.runners_.compare_exchange_strong(nobody, freed)) return false;
        free.push_back(entry.object);
        return true;
    });
    // Deleted after the walk, because destructors may end more objects and so grow the list being
    // walked.
    for (Object* object : free) delete object;
    return !free.empty();
}

void Object::forgetBindings() {
    // Only what is listed now; objects that end later are kept by their bindings again.
    for (Ended& entry : endedObjects()) entry.bindingsCount = false;
}

Hold::Hold(ObjectRecord* record) : record_(record && record->hold() ? record : nullptr) {
    if (record_) record_->addHandle();
}

Hold::~Hold() {
    if (!record_) return;
    // Before dropHandle(), which may delete the record.
    record_->letGo();
    record_->dropHandle();
}

BoundMemory::BoundMemory(ObjectRecord* record) : record_(record) {
    record_->addHandle();
    ++record_->binders_;
}

BoundMemory::~BoundMemory() {
    --record_->binders_;
    record_->dropHandle();
}

}
