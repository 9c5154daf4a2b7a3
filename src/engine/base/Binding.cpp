/*
 * Decides whether a callback may still run, by the memory and life of an Object or by a weak_ptr.
 */
#include "engine/base/Binding.h"

namespace engine {

thread_local ObjectRecord* Binding::SetUp::current = nullptr;

Binding::Binding(const Object* owner) : kind_(owner ? Kind::Object : Kind::None) {
    if (!owner) return;
    record_ = owner->record();
    memory_.emplace(record_);
    // During the owner's own set-up life_ stays 0, which isAlive() takes as valid in every life.
    if (SetUp::current != record_) life_ = record_->life();
}

bool Binding::isAlive() const {
    if (kind_ == Kind::Object) return record_->hasMemory() && (life_ == 0 || life_ == record_->life());
    return kind_ == Kind::None || !shared_.expired();
}

Binding::Use::Use(const Binding& binding) {
    if (binding.kind_ == Kind::Object) {
        // The memory is held before the check, so it can't go between the check and the call.
        object_ = Hold(binding.record_);
        allowed_ = object_ && binding.isAlive();
    } else if (binding.kind_ == Kind::Shared) {
        shared_ = binding.shared_.lock();
        allowed_ = shared_ != nullptr;
    }
}

}
