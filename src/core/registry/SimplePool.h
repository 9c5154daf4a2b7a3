// Keeps objects to use them again. It neither resets nor checks them. Safe from any thread.
#pragma once

namespace game {

template<class T> class SimplePool {
public:
    explicit SimplePool(std::function<T()> factoryMethod = {}) : factoryMethod_(std::move(factoryMethod)) {}

    // The last one given back, else one from the factory, else T().
    T getObject() {
        {
            std::lock_guard lock(mutex_);
            if (!stack_.empty()) {
                T object = std::move(stack_.back());
                stack_.pop_back();
                return object;
            }
        }
        return factoryMethod_ ? factoryMethod_() : T();
    }
    void releaseObject(T object) {
        std::lock_guard lock(mutex_);
        stack_.push_back(std::move(object));
    }

private:
    std::mutex mutex_;
    std::vector<T> stack_;
    std::function<T()> factoryMethod_;
};

}
