// Whom a callback belongs to: nobody, an Object in one of its lives, or a plain class that derives from
// std::enable_shared_from_this. It tells whether the callback may still be called.
#pragma once

#include "engine/base/Object.h"

namespace engine {

class Binding {
public:
    Binding() = default;
    explicit Binding(const Object* owner);
    explicit Binding(std::weak_ptr<const void> owner) : shared_(std::move(owner)), kind_(Kind::Shared) {}
    Binding(const Binding&) = delete;

    // False for good once the owner's memory or the life in which the callback was bound is gone.
    bool isAlive() const;

    // Keeps the owner's memory for the time of a call. Empty when the call must not happen.
    class Use {
    public:
        explicit Use(const Binding& binding);
        explicit operator bool() const { return allowed_; }

    private:
        Hold object_;
        std::shared_ptr<const void> shared_;
        bool allowed_ = true;
    };

    const void* owner() const { return record_; }

    // What an object binds in its own onCreate and onStart lasts as long as the object, not as one of its
    // lives. The engine holds a SetUp while it runs such a hook.
    class SetUp {
    public:
        explicit SetUp(const Object* object) : before_(std::exchange(current, object->record())) {}
        ~SetUp() { current = before_; }
        static thread_local ObjectRecord* current;

    private:
        ObjectRecord* before_;
    };

private:
    enum class Kind : char { None, Object, Shared };

    ObjectRecord* record_ = nullptr;
    std::optional<BoundMemory> memory_;
    std::weak_ptr<const void> shared_;
    unsigned life_ = 0; // 0: as long as the object
    Kind kind_ = Kind::None;
};

}
