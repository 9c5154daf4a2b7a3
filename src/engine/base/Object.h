// The base of scene nodes, components and data assets.
//
// The engine owns each of them and ends them; a Ref never keeps one alive. A small record beside the object
// outlives it, so that a stale reference is always safe to ask. The memory of an ended object stays readable
// while running code or a bound Action needs it, until the next scene change at the latest.
#pragma once

#include "engine/base/Described.h"

namespace engine {

class Object;

class ObjectRecord {
public:
    explicit ObjectRecord(Object* object) : object_(object) {}

    bool isPresent() const { return present_.load(std::memory_order_relaxed); }
    bool hasMemory() const { return object_.load(std::memory_order_relaxed) != nullptr; }
    Object* object() const { return object_.load(std::memory_order_relaxed); }

    // Pooled objects serve again as another one. What was made in one life is absent in the next.
    unsigned life() const { return life_.load(std::memory_order_relaxed); }
    void endLife() { life_.fetch_add(1, std::memory_order_relaxed); }

    void addHandle() { handles_.fetch_add(1, std::memory_order_relaxed); }
    void dropHandle();
    int handles() const { return handles_.load(std::memory_order_relaxed) - 1; } // without the object's own

    // Keeps the memory for code that runs on the object. False when the memory is gone.
    bool hold();
    void letGo() { runners_.fetch_sub(1, std::memory_order_release); }

private:
    friend class Object;
    friend class BoundMemory;

    std::atomic<Object*> object_;
    std::atomic<int> handles_{1};
    std::atomic<int> runners_{0}; // running code; far below zero once the memory is freed
    std::atomic<int> binders_{0}; // bound actions
    std::atomic<unsigned> life_{1};
    std::atomic<bool> present_{true};
};

class Object : public Described {
public:
    Object();
    Object(const Object&) : Object() {}
    Object& operator=(const Object&) { return *this; }
    ~Object() override;

    // Called once the fields were filled from data.
    virtual void onLoaded() {}

    ObjectRecord* record() const { return record_; }

    // For the engine: from now on every Ref to the object is absent. Its memory is freed by a later freeEnded().
    static void end(Object* object);
    // Frees ended objects that nothing needs any more. Main thread, with no game code on the stack. False when there
    // were none; destructors may end further ones.
    static bool freeEnded();
    // After a scene change bound actions no longer keep what had ended before it.
    static void forgetBindings();

private:
    ObjectRecord* record_;
};

// Keeps the memory of an object readable while code runs on it.
class Hold {
public:
    Hold() = default;
    explicit Hold(const Object* object) : Hold(object ? object->record() : nullptr) {}
    explicit Hold(ObjectRecord* record);
    Hold(Hold&& other) noexcept : record_(std::exchange(other.record_, nullptr)) {}
    Hold& operator=(Hold&& other) noexcept {
        std::swap(record_, other.record_);
        return *this;
    }
    ~Hold();
    explicit operator bool() const { return record_ != nullptr; }

private:
    ObjectRecord* record_ = nullptr;
};

// A bound action's share in the memory of its object.
class BoundMemory {
public:
    explicit BoundMemory(ObjectRecord* record);
    BoundMemory(const BoundMemory&) = delete;
    ~BoundMemory();

private:
    ObjectRecord* record_;
};

}
