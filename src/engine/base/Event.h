// A list of actions that are called in the order in which they were added.
//
// raise() goes over the list as it was at its start, so handlers may add and remove. What a handler throws is
// logged, and the later ones still run. remove() takes out one equal entry, the last added. A component hears it by
// Scriptlet::listen(), which ends by itself. Safe from any thread.
#pragma once

#include "engine/base/Action.h"
#include "engine/base/Guard.h"
#include "engine/base/SpinLock.h"

namespace engine {

template<class... Args> class Event {
public:
    using Handler = Action<Args...>;

    Event() = default;
    Event(const Event&) {} // a copied object starts without listeners
    Event& operator=(const Event&) { return *this; }

    void add(Handler handler) {
        if (handler) change([&](List& list) { list.push_back({std::move(handler), std::nullopt}); });
    }
    // Not called any more once `end` is gone.
    void addUntil(std::weak_ptr<const void> end, Handler handler) {
        if (handler) change([&](List& list) { list.push_back({std::move(handler), std::move(end)}); });
    }
    void remove(const Handler& handler) {
        change([&](List& list) {
            auto found =
                std::find_if(list.rbegin(), list.rend(), [&](auto& one) { return one.handler == handler; });
            if (found != list.rend()) list.erase(std::next(found).base());
        });
    }
    void clear() {
        change([](List& list) { list.clear(); });
    }
    void raise(const Args&... args) const {
        auto list = snapshot();
        if (!list) return;
        for (const Entry& one : *list)
            if (!one.isOver()) guarded([&] { one.handler(args...); });
    }
    bool isEmpty() const {
        auto list = snapshot();
        return !list || list->empty();
    }

private:
    struct Entry {
        bool isOver() const { return handler.isOver() || (end && end->expired()); }
        Handler handler;
        std::optional<std::weak_ptr<const void>> end;
    };
    using List = std::vector<Entry>;

    // Each change makes a new list; those who walk over the old one keep it. Entries whose owner is gone go too.
    template<class Edit> void change(Edit edit) {
        std::shared_ptr<const List> old; // freed outside the lock: a handler's end may run any code
        {
            std::lock_guard guard(lock_);
            auto list = std::make_shared<List>();
            if (list_)
                std::copy_if(list_->begin(), list_->end(), std::back_inserter(*list),
                             [](auto& one) { return !one.isOver(); });
            edit(*list);
            old = std::exchange(list_, list->empty() ? nullptr : std::move(list));
        }
    }
    std::shared_ptr<const List> snapshot() const {
        std::lock_guard guard(lock_);
        return list_;
    }

    mutable SpinLock lock_;
    std::shared_ptr<const List> list_;
};

}
